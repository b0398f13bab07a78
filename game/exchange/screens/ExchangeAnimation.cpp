#include "game/exchange/screens/ExchangeAnimation.h"

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/widgets/Button.h"
#include "game/cards/catalog/PlayerInfoStatic.h"
#include "game/cards/catalog/RarityInfo.h"
#include "game/device/AudioManager.h"
#include "game/exchange/screens/ExchangePlayerPrefab.h"
#include "game/ui/effects/Celebration.h"

#include <cmath>
#include <numbers>

namespace {

const engine::Registered<ExchangeAnimation> registeredExchangeAnimation;

// Times are shares of the animation's length.
constexpr float cardsMeet = 0.4f, flashEnds = 0.52f, turnBegins = 0.5f, faceShows = 0.56f, turnEnds = 0.62f;
constexpr float whirlRadius = 300, whirlTurns = 2.5f;

float ShareBetween(float from, float to, float now) { return std::clamp((now - from) / (to - from), 0.0f, 1.0f); }

} // namespace

void ExchangeAnimation::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("exchangePlayersAnimationLength", exchangePlayersAnimationLength)("animPlayer1", animPlayer1)("animPlayer2",
                                                                                                    animPlayer2);
    f("resultPlayer", resultPlayer)("resultBack", resultBack)("resultName", resultName)("flash", flash)("celebration",
                                                                                                        celebration);
    f.Method("Skip", this, &ExchangeAnimation::Skip);
}

void ExchangeAnimation::Play(const PlayerInfoStatic& in1, const PlayerInfoStatic& in2, const PlayerInfoStatic& result,
                             int count, std::function<void()> done) {
    animPlayer1->SetPlayer(in1, count);
    animPlayer2->SetPlayer(in2, count);
    resultPlayer->SetPlayer(result, count);
    resultName->SetText(result.Name());
    onDone = std::move(done);
    part = 0;
    Pose();
    object->SetActive(true);
    AudioManager::PlaySFX("UI_Upgrade");
}

void ExchangeAnimation::Skip() { part = part < turnBegins ? turnBegins : part < turnEnds ? part : 1; }

void ExchangeAnimation::OnUpdate() {
    const bool wasShown = resultPlayer->object->IsActiveSelf();
    part += engine::Time::UnscaledDelta() / exchangePlayersAnimationLength;
    Pose();
    if (!wasShown && resultPlayer->object->IsActiveSelf()) {
        const RarityInfo& rarity = RarityInfo::Of(resultPlayer->Player()->rarity);
        AudioManager::PlaySFX(Celebration::SoundOf(rarity));
        celebration->Play(rarity);
    }
    if (part < 1) return;
    object->SetActive(false);
    std::exchange(onDone, {})();
}

void ExchangeAnimation::Pose() {
    const float drawnIn = std::pow(ShareBetween(0, cardsMeet, part), 2.2f); // slowly at first
    const float angle = 2 * std::numbers::pi_v<float> * whirlTurns * drawnIn;
    const glm::vec2 place = whirlRadius * (1 - drawnIn) * glm::vec2(std::cos(angle), std::sin(angle));
    for (const auto& [card, side] : {std::pair(animPlayer1, -1.0f), {animPlayer2, 1.0f}}) {
        card->object->SetActive(part < cardsMeet);
        engine::RectTransform::Of(*card->object).SetAnchoredPosition(side * place);
        card->Transform().SetLocalAngles({0, 0, 360 * drawnIn});
        card->Transform().SetLocalScale(1 - 0.6f * drawnIn);
    }

    const float light = part < cardsMeet ? ShareBetween(cardsMeet - 0.03f, cardsMeet, part)
                                         : 1 - ShareBetween(cardsMeet, flashEnds, part);
    flash->object->SetActive(light > 0);
    flash->color.a = light;

    resultBack->SetActive(part >= cardsMeet && part < faceShows);
    resultBack->transform.SetLocalScale({1 - ShareBetween(turnBegins, faceShows, part), 1, 1});
    resultPlayer->object->SetActive(part >= faceShows);
    resultPlayer->Transform().SetLocalScale({ShareBetween(faceShows, turnEnds, part), 1, 1});
    resultName->object->SetActive(part >= turnEnds);
}
