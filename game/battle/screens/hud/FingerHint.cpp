#include "game/battle/screens/hud/FingerHint.h"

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
#include "game/battle/screens/hud/TwinHint.h"
#include "game/ui/coach/PointingHand.h"
#include "game/ui/coach/SpeechBubble.h"

#include <algorithm>

namespace TDCore {

static const engine::Registered<FingerHint> registeredFingerHint;

static constexpr float patience = 7;                // seconds without a move: Orrin has shown him all of them
static constexpr float secondsBetweenLooks = 0.25f; // at the board, for a move to show
static constexpr int towersBeforeMerging = 6;       // an early merge loses more than it gains

void FingerHint::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("hand", hand)("bubble", bubble)("buildButton", buildButton)("deck", deck);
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
    if (hasActed || TowerDrag::InDragNDropPhase() || NbModal::ModalOpen() ||
        MatchIntro::GetPhase() < MatchIntro::Phase::BossRoll) {
        hasActed = false;
        idleSeconds = 0;
        return Hide();
    }
    idleSeconds += engine::Time::UnscaledDelta();
    if (playing.IsRunning()) return;
    if ((untilNextLook -= engine::Time::UnscaledDelta()) > 0) return;
    untilNextLook = secondsBetweenLooks;
    if (const auto gesture = Choose()) playing = StartRoutine(Play(*gesture));
    else Hide();
}

void FingerHint::Hide() {
    playing.Stop();
    hand->Hide();
    bubble->Hide();
    shownCaption = nullptr;
}

std::optional<FingerHint::Gesture> FingerHint::Choose() const {
    if (idleSeconds <= patience) return {};
    const auto towers = std::ssize(TowerManager::GetActiveTowerList(true));
    if (UIBuildButton::CanBuild())
        return Gesture{"txtCoachBuild", ScreenTarget(*buildButton).Moved({170, 0})}; // beside its words
    const bool shouldMerge = hasMerged ? TowerManager::IsBoardFull(true) : towers >= towersBeforeMerging;
    if (shouldMerge)
        if (const auto merge = FindMerge()) return merge;
    return !hasUpgraded ? FindUpgrade() : std::nullopt;
}

std::optional<FingerHint::Gesture> FingerHint::FindMerge() const {
    const auto twins = TwinHint::FindTwins();
    if (!twins) return {};
    const auto placeOf = [](const UnitTower* tower) { return ScreenTarget::InWorld(tower->Transform().Position()); };
    return Gesture{"txtCoachMerge", placeOf(twins->first), placeOf(twins->second)};
}

/// The card with the most stars on the board gains most.
std::optional<FingerHint::Gesture> FingerHint::FindUpgrade() const {
    const UIPerkButton* best = nullptr;
    for (const UIPerkButton* card : deck->GetComponentsInChildren<UIPerkButton>())
        if (card->IsRecommended() && card->StarCount() > (best != nullptr ? best->StarCount() : 0)) best = card;
    if (best == nullptr) return {};
    return Gesture{"txtCoachUpgrade", best->Owner()};
}

/// One gesture long. Then the board is looked at again.
engine::Routine FingerHint::Play(Gesture gesture) {
    constexpr float tapSeconds = 1.05f, dragSeconds = 2;
    if (std::exchange(shownCaption, gesture.caption) != gesture.caption) bubble->Say(gesture.caption);
    if (gesture.to) hand->Drag(gesture.from, *gesture.to);
    else hand->PointAt(gesture.from);
    co_await engine::RealSeconds(gesture.to ? dragSeconds : 4 * tapSeconds);
}

} // namespace TDCore
