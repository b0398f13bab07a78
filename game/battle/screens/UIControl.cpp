#include "game/battle/screens/UIControl.h"

#include "engine/text/Look.h"
#include "engine/ui/Image.h"
#include "game/battle/match/GameControl.h"
#include "game/battle/match/GameController.h"
#include "game/battle/match/TDCore.h"
#include "game/battle/screens/CameraControl.h"
#include "game/battle/screens/kit/FadeOutText.h"
#include "game/battle/screens/results/PostGameUIController.h"
#include "game/device/FrameRateController.h"
#include "game/ui/localization/LocalizedTMPro.h"

namespace TDCore {

static const engine::Registered<UIControl> registeredUIControl;

void UIControl::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("cameraControl", cameraControl)("uiCamera", uiCamera)("matchCompleteText", matchCompleteText);
    f("GameStateBanner", GameStateBanner)("bannerRibbon", bannerRibbon)("bannerText", bannerText);
    f("bannerRays", bannerRays)("postGameUIController", postGameUIController);
}

void UIControl::OnCreate() {
    onGameOverE.Subscribe(this, [this](MatchResult result) { StartRoutine(GameOverSequence(result)); });
}

void UIControl::OnStart() {
    if (!GameController::IsTutorialGame()) cameraControl->PanIn();
}

/// Reports activity, since players who only watch their towers aren't idle.
void UIControl::OnUpdate() {
    if (!GameControl::IsGameOver()) FrameRateController::TrackedAction();
}

engine::Routine UIControl::GameOverSequence(MatchResult result) {
    constexpr float disabledUIPause = 0.4f, bannerPause = 1.2f, panLength = 1, postPanLength = 0.3f;
    DisableAllUI();
    co_await engine::Seconds(disabledUIPause);
    ShowBanner(result);
    co_await engine::Seconds(bannerPause);
    cameraControl->PanOut(panLength);
    co_await engine::Seconds(panLength + postPanLength);
    GameStateBanner->SetActive(false);
    postGameUIController->MultiplayerGameOver(result);
}

void UIControl::ShowBanner(MatchResult result) {
    const bool isCoop = GameController::IsCoopGame();
    if (result == MatchResult::Draw && !GameControl::IsReady()) {
        const LocText text = isCoop ? "txtTeammateFailedToConnect" : "txtOpponentFailedToConnect";
        return matchCompleteText->ShowText(text.Get(), 0.5f, engine::Look::ColorNamed("accentLight"), 1, 0.3f);
    }
    const bool isWon = result == MatchResult::Win, isLost = result == MatchResult::Lose && !isCoop;
    bannerText->Show(isWon ? "txtVictory" : isLost ? "txtDefeat" : "txtMatchComplete");
    bannerRibbon->SetPicture(isWon ? "UI/ribbon" : isLost ? "UI/ribbon_red" : "UI/ribbon_blue");
    bannerRays->SetActive(!isLost);
    GameStateBanner->SetActive(true);
}

} // namespace TDCore
