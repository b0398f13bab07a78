#include "game/battle/screens/intro/IntroAnimController.h"

#include "engine/text/Look.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "game/battle/match/GameController.h"
#include "game/battle/match/flow/MatchIntro.h"
#include "game/battle/screens/kit/FadeOutText.h"
#include "game/device/AudioManager.h"
#include "game/ui/localization/LocalizedTMPro.h"

#include <algorithm>

namespace TDCore {

static const engine::Registered<IntroAnimController> registeredIntroAnimController;

void IntroAnimController::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("versus", versus)("sign", sign)("go", go);
}

void IntroAnimController::OnEnable() {
    sign->SetPicture(GameController::IsCoopGame() ? "Icons/friends" : "Icons/battle");
    AudioManager::PlaySFX("Match_Found");
}

void IntroAnimController::OnUpdate() {
    constexpr float fadeSeconds = 0.2f;
    const MatchIntro::Phase phase = MatchIntro::GetPhase();
    versus->object->SetActive(phase <= MatchIntro::Phase::Versus);
    if (phase == MatchIntro::Phase::Versus)
        versus->alpha =
            std::clamp((MatchIntro::versusSeconds - MatchIntro::SecondsInPhase()) / fadeSeconds, 0.0f, 1.0f);
    if (phase != MatchIntro::Phase::Go) return;

    go->ShowText(LocText("txtGo").Get(), 0.3f, engine::Look::ColorNamed("accent"), 0.5f, 0.25f);
    AudioManager::PlaySFX("Match_CountdownGo");
    SetEnabled(false);
}

} // namespace TDCore
