#include "game/battle/screens/hud/FingerHint.h"

#include "engine/tween/Easing.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/world/Camera.h"
#include "game/battle/board/TowerManager.h"
#include "game/battle/board/UnitTower.h"
#include "game/battle/board/drag/TowerDrag.h"
#include "game/battle/board/merging/Merge.h"
#include "game/battle/match/GameController.h"
#include "game/battle/match/flow/MatchIntro.h"
#include "game/battle/match/TDCore.h"
#include "game/battle/screens/hud/UIBuildButton.h"
#include "game/battle/screens/hud/UIPerkButton.h"
#include "game/ui/framework/NbModal.h"
#include "game/ui/localization/LocalizedTMPro.h"
#include "game/battle/screens/hud/TwinHint.h"

#include <algorithm>

namespace TDCore {

static const engine::Registered<FingerHint> registeredFingerHint;

// Seconds without a move before a move is shown: one that he hasn't made yet, and one that he knows.
static constexpr float patienceForNew = 1.5f, patienceForKnown = 7;
static constexpr float secondsBetweenLooks = 0.25f; // at the board, for a move to show
static constexpr int towersBeforeMerging = 6;       // an early merge loses more than it gains

void FingerHint::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("hand", hand)("captionPlate", captionPlate)("caption", caption)("buildButton", buildButton)("deck", deck);
}

void FingerHint::OnCreate() {
    const MatchSide& player = GameController::match.player;
    SetEnabled(player.trophies <= newcomerTrophies && player.driver.empty() && !GameController::IsTutorialGame());
    onMergeTowerE.Subscribe(this, [this](UnitTower& tower) { hasMerged |= tower.IsPlayer; });
    onTowerUpgradedE.Subscribe(this, [this](int, int, bool isPlayer) {
        hasUpgraded |= isPlayer;
        hasActed |= isPlayer;
    });
}

void FingerHint::OnUpdate() {
    const int price = TowerManager::GetTowerPrice(true); // it rises with his tap, also where the other device builds
    hasActed |= price > std::exchange(lastPrice, price);
    if (hasActed || TowerDrag::InDragNDropPhase() || NbModal::ModalOpen()) {
        hasActed = false;
        idleSeconds = 0;
        return Hide();
    }
    idleSeconds += engine::Time::UnscaledDelta();
    if (playing.IsRunning() || MatchIntro::GetPhase() < MatchIntro::Phase::BossRoll) return;
    if ((untilNextLook -= engine::Time::UnscaledDelta()) > 0) return;
    untilNextLook = secondsBetweenLooks;
    if (const auto gesture = Choose()) playing = StartRoutine(Play(*gesture));
    else Hide();
}

void FingerHint::Hide() {
    playing.Stop();
    hand->SetActive(false);
    captionPlate->SetActive(false);
}

std::optional<FingerHint::Gesture> FingerHint::Choose() const {
    const auto hesitates = [this](bool knowsIt) { return idleSeconds > (knowsIt ? patienceForKnown : patienceForNew); };
    const auto towers = std::ssize(TowerManager::GetActiveTowerList(true));
    if (UIBuildButton::CanBuild()) {
        const glm::vec3 place = buildButton->transform.ToWorld({170, 20, 0}); // beside its words
        if (hesitates(towers >= 3)) return Gesture{"txtCoachBuild", place, place};
        return {};
    }
    const bool shouldMerge = hasMerged ? TowerManager::IsBoardFull(true) : towers >= towersBeforeMerging;
    if (shouldMerge && hesitates(hasMerged))
        if (const auto merge = FindMerge()) return merge;
    return !hasUpgraded && hesitates(false) ? FindUpgrade() : std::nullopt;
}

std::optional<FingerHint::Gesture> FingerHint::FindMerge() const {
    const engine::Camera* camera = engine::Camera::Main();
    const auto placeOf = [camera](const UnitTower* tower) {
        return glm::vec3(glm::vec2(camera->WorldToScreen(tower->Transform().Position())), 0);
    };
    const auto twins = TwinHint::FindTwins();
    if (!twins) return {};
    return Gesture{"txtCoachMerge", placeOf(twins->first), placeOf(twins->second)};
}

/// The card with the most stars on the board gains most.
std::optional<FingerHint::Gesture> FingerHint::FindUpgrade() const {
    const UIPerkButton* best = nullptr;
    for (const UIPerkButton* card : deck->GetComponentsInChildren<UIPerkButton>())
        if (card->IsRecommended() && card->StarCount() > (best != nullptr ? best->StarCount() : 0)) best = card;
    if (best == nullptr) return {};
    return Gesture{"txtCoachUpgrade", best->Transform().Position(), best->Transform().Position()};
}

/// Comes down, moves if it drags, and lifts.
engine::Routine FingerHint::Play(Gesture gesture) {
    constexpr float touchSeconds = 0.4f;
    const float dragSeconds = gesture.from == gesture.to ? 0.1f : 0.9f, seconds = dragSeconds + 2 * touchSeconds;
    caption->Show(gesture.caption);
    captionPlate->SetActive(true);
    hand->SetActive(true);
    for (float time = 0; time < seconds; time += engine::Time::UnscaledDelta()) {
        const float down = std::min({time / touchSeconds, (seconds - time) / touchSeconds, 1.0f});
        const float way =
            engine::Easing(engine::Ease::InOutSine)(std::clamp((time - touchSeconds) / dragSeconds, 0.0f, 1.0f));
        hand->transform.SetPosition(gesture.from + (gesture.to - gesture.from) * way);
        hand->transform.SetLocalScale(1.3f - 0.3f * down);
        hand->GetComponent<engine::CanvasGroup>()->alpha = gesture.from == gesture.to ? 1 : std::min(1.0f, 2 * down);
        co_await engine::NextFrame();
    }
}

} // namespace TDCore
