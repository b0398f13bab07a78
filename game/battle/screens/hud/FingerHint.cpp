#include "game/battle/screens/hud/FingerHint.h"

#include "game/battle/board/TowerManager.h"
#include "game/battle/board/UnitTower.h"
#include "game/battle/board/drag/TowerDrag.h"
#include "game/battle/board/merging/Merge.h"
#include "game/battle/match/GameController.h"
#include "game/battle/match/flow/MatchIntro.h"
#include "game/battle/match/TDCore.h"
#include "game/battle/perks/RscManager.h"
#include "game/battle/perks/TowerUpgrades.h"
#include "game/battle/screens/hud/TowerDeletionHandler.h"
#include "game/battle/screens/hud/UIBuildButton.h"
#include "game/battle/screens/hud/UIPerkButton.h"
#include "game/battle/screens/hud/TwinHint.h"
#include "game/battle/waves/LivesAtStake.h"
#include "game/battle/waves/SpawnManager.h"
#include "game/ui/coach/PointingHand.h"
#include "game/ui/coach/SpeechBubble.h"
#include "game/ui/framework/NbModal.h"

#include <algorithm>

namespace TDCore {

static const engine::Registered<FingerHint> registeredFingerHint;

static constexpr float patience = 7;                // seconds without a move: Orrin has shown him all of them
static constexpr float patienceAtDeadEnd = 3;       // there is nothing that he could be thinking about
static constexpr float secondsBetweenLooks = 0.25f; // at the board, for a move to show
static constexpr int towersForAStart = 6;           // until then a merge or an upgrade gains less than a tower

void FingerHint::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("hand", hand)("bubble", bubble)("buildButton", buildButton)("deck", deck)("binCorner", binCorner);
}

void FingerHint::OnCreate() {
    SetEnabled(GameController::match.player.driver.empty() && !GameController::IsTutorialGame());
    onMergeTowerE.Subscribe(this, [this](UnitTower& tower) { hasMerged |= tower.IsPlayer; });
    onTowerUpgradedE.Subscribe(this, [this](int, int, bool isPlayer) { hasActed |= isPlayer; });
}

/// The reel, a boss or creeps that are about to get through. Without a tower nothing else matters.
static bool IsMuchToSee() {
    const BossRounds& bosses = SpawnManager::Instance()->bosses;
    return bosses.roll.IsPending() || bosses.isPvpBossWaveInProgress || SpawnManager::IsBossWave() ||
           (LivesAtStake(true) > 0 && !TowerManager::GetActiveTowerList(true).empty());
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
    if (IsMuchToSee()) return Hide();
    if (playing.IsRunning()) {
        if (!showsWayOut || FindWayOut()) return;
        Hide(); // a tower has grown into a twin, for instance
    }
    if ((untilNextLook -= engine::Time::UnscaledDelta()) > 0) return;
    untilNextLook = secondsBetweenLooks;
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
        if (const auto upgrade = FindUpgrade(hammers / 2)) return upgrade; // he can still build
    if (UIBuildButton::CanBuild())
        return Gesture{"txtCoachBuild", ScreenTarget(*buildButton).Moved({170, 0})}; // beside its words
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

/// The card with the most stars on the board gains most.
std::optional<FingerHint::Gesture> FingerHint::FindUpgrade(int maxHammers) const {
    const UIPerkButton* best = nullptr;
    for (const UIPerkButton* card : deck->GetComponentsInChildren<UIPerkButton>())
        if (card->UpgradePrice() && card->StarCount() > (best != nullptr ? best->StarCount() : 0)) best = card;
    if (best == nullptr || *best->UpgradePrice() > maxHammers) return {};
    return Gesture{"txtCoachUpgrade", best->Owner()};
}

/// On a full board without a pair, when all cards are at the top, hammers are good for nothing until a tower goes.
std::optional<FingerHint::Gesture> FingerHint::FindWayOut() const {
    const auto towers = TowerManager::GetActiveTowerList(true);
    if (!TowerManager::IsBoardFull(true) || TowerUpgrades::AnyLeft(true) || TowerDeletionHandler::hasBeenUsed ||
        !RscManager::HasSufficientRsc(TowerManager::GetTowerPrice(true), true) || TwinHint::CanMakeRoom() ||
        std::ranges::any_of(towers, &UnitTower::IsStunned)) // these may be twins
        return {};
    const UnitTower* weakest = *std::ranges::min_element(towers, {}, &UnitTower::level);
    return Gesture{"txtCoachBin", ScreenTarget::InWorld(weakest->Transform().Position()), ScreenTarget(*binCorner),
                   true};
}

/// One gesture long. Then the board is looked at again.
engine::Routine FingerHint::Play(Gesture gesture) {
    constexpr float tapSeconds = 1.05f, dragSeconds = 2;
    const float speechSeconds = gesture.isWayOut ? 4 : 2; // it has more to say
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
