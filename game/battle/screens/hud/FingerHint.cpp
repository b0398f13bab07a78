#include "game/battle/screens/hud/FingerHint.h"

#include "game/battle/board/TowerManager.h"
#include "game/battle/board/UnitTower.h"
#include "game/battle/board/drag/TowerDrag.h"
#include "game/battle/board/merging/Merge.h"
#include "game/battle/match/GameController.h"
#include "game/battle/match/TDCore.h"
#include "game/battle/match/flow/MatchIntro.h"
#include "game/battle/perks/RscManager.h"
#include "game/battle/perks/TowerUpgrades.h"
#include "game/battle/screens/hud/TowerDeletionHandler.h"
#include "game/battle/screens/hud/TwinHint.h"
#include "game/battle/screens/hud/UIBuildButton.h"
#include "game/battle/screens/hud/UIPerkButton.h"
#include "game/battle/waves/LivesAtStake.h"
#include "game/battle/waves/SpawnManager.h"
#include "game/ui/coach/PointingHand.h"
#include "game/ui/coach/SpeechBubble.h"
#include "game/ui/framework/NbModal.h"

#include <algorithm>

namespace TDCore {

static const engine::Registered<FingerHint> registeredFingerHint;

static constexpr float patience = 7; // seconds without a move; the tutorial has taught the basics
// In seconds. Shorter than `patience`, because without a possible move there is nothing to think about.
static constexpr float patienceAtDeadEnd = 3;
static constexpr float secondsBetweenChecks = 0.25f; // how often the board is checked for a possible move
static constexpr int towersForAStart = 6; // with fewer towers, a merge or an upgrade gains less than a new tower

void FingerHint::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("hand", hand)("bubble", bubble)("buildButton", buildButton)("deck", deck)("binCorner", binCorner);
}

void FingerHint::OnCreate() {
    SetEnabled(GameController::match.player.driver.empty() && !GameController::IsTutorialGame());
    onMergeTowerE.Subscribe(this, [this](UnitTower& tower) { hasMerged |= tower.IsPlayer; });
    onTowerUpgradedE.Subscribe(this, [this](int, int, bool isPlayer) { hasActed |= isPlayer; });
}

/// Returns whether the player should watch something else: the boss roll, a boss, or creeps that are about to get
/// through. Creeps don't count while the player has no tower.
static bool ShouldWatchMatch() {
    const BossRounds& bosses = SpawnManager::Instance()->bosses;
    return bosses.roll.IsPending() || bosses.isPvpBossWaveInProgress || SpawnManager::IsBossWave() ||
           (LivesAtStake(true) > 0 && !TowerManager::GetActiveTowerList(true).empty());
}

void FingerHint::OnUpdate() {
    const int price = TowerManager::GetTowerPrice(true); // rises with each purchase, even on a guest
    hasActed |= price > std::exchange(lastPrice, price);
    if (hasActed || TowerDrag::InDragNDropPhase() || NbModal::ModalOpen() ||
        MatchIntro::GetPhase() < MatchIntro::Phase::BossRoll) {
        hasActed = false;
        idleSeconds = 0;
        return Hide();
    }
    idleSeconds += engine::Time::UnscaledDelta();
    if (ShouldWatchMatch()) return Hide();
    if (playing.IsRunning()) {
        if (!showsWayOut || FindWayOut()) return;
        Hide(); // for instance, two towers have become able to merge
    }
    if ((untilNextCheck -= engine::Time::UnscaledDelta()) > 0) return;
    untilNextCheck = secondsBetweenChecks;
    if (const auto gesture = Choose()) playing = StartRoutine(Play(*gesture));
    else Hide();
}

void FingerHint::Hide() {
    playing.Stop();
    hand->Hide();
    bubble->Hide();
}

std::optional<FingerHint::Gesture> FingerHint::Choose() const {
    if (idleSeconds > patience && GameController::match.player.trophies <= newcomerTrophies)
        if (const auto gesture = ChooseForNewcomer()) return gesture;
    return idleSeconds > patienceAtDeadEnd ? FindWayOut() : std::nullopt;
}

std::optional<FingerHint::Gesture> FingerHint::ChooseForNewcomer() const {
    const int hammers = RscManager::GetRscAmount(true);
    const bool hasAStart = std::ssize(TowerManager::GetActiveTowerList(true)) >= towersForAStart;
    if (hasAStart)
        if (const auto upgrade = FindUpgrade(hammers / 2)) return upgrade; // this leaves half for building
    if (UIBuildButton::CanBuild())
        return Gesture{"txtCoachBuild", ScreenTarget(*buildButton).Moved({170, 0})}; // beside the button's text
    const bool shouldMerge = hasMerged ? TowerManager::IsBoardFull(true) : hasAStart;
    if (shouldMerge)
        if (const auto merge = FindMerge()) return merge;
    return FindUpgrade(hammers);
}

std::optional<FingerHint::Gesture> FingerHint::FindMerge() const {
    const auto twins = TwinHint::FindTwins();
    if (!twins) return {};
    const auto placeOf = [](const UnitTower* tower) { return ScreenTarget::InWorld(tower->Transform().Position()); };
    return Gesture{"txtCoachMerge", placeOf(twins->first), placeOf(twins->second)};
}

/// Suggests an upgrade for the card with the most stars on the board, since that gains the most.
std::optional<FingerHint::Gesture> FingerHint::FindUpgrade(int maxHammers) const {
    const UIPerkButton* best = nullptr;
    for (const UIPerkButton* card : deck->GetComponentsInChildren<UIPerkButton>())
        if (card->UpgradePrice() && card->StarCount() > (best != nullptr ? best->StarCount() : 0)) best = card;
    if (best == nullptr || *best->UpgradePrice() > maxHammers) return {};
    return Gesture{"txtCoachUpgrade", best->Owner()};
}

/// Suggests deleting a tower. On a full board where no merge makes room and all cards are at the highest level, nothing
/// else is left to do with hammers.
std::optional<FingerHint::Gesture> FingerHint::FindWayOut() const {
    const auto towers = TowerManager::GetActiveTowerList(true);
    if (!TowerManager::IsBoardFull(true) || TowerUpgrades::AnyLeft(true) || TowerDeletionHandler::hasBeenUsed ||
        !RscManager::HasSufficientRsc(TowerManager::GetTowerPrice(true), true) || TwinHint::CanMakeRoom() ||
        std::ranges::any_of(towers, &UnitTower::IsStunned)) // stunned towers may be able to merge later
        return {};
    const UnitTower* weakest = *std::ranges::min_element(towers, {}, &UnitTower::level);
    return Gesture{"txtCoachBin", ScreenTarget::InWorld(weakest->Transform().Position()), ScreenTarget(*binCorner),
                   true};
}

/// Plays one gesture. Afterwards, the board is checked again.
engine::Routine FingerHint::Play(Gesture gesture) {
    constexpr float tapSeconds = 1.05f, dragSeconds = 2;
    const float speechSeconds = gesture.isWayOut ? 4 : 2; // its text is longer
    showsWayOut = gesture.isWayOut;
    if (gesture.to) hand->Drag(gesture.from, *gesture.to);
    else hand->PointAt(gesture.from);
    if (said.insert(gesture.caption).second) {
        bubble->Say(gesture.caption);
        co_await engine::RealSeconds(speechSeconds);
        bubble->Hide();
    }
    co_await engine::RealSeconds(gesture.to ? dragSeconds : 2 * tapSeconds);
}

} // namespace TDCore
