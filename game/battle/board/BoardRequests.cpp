/*
 * Carries board actions between the guest and the master. An AskTo function on the guest sends a
 * request, and the matching Request handler on the master checks it and passes it to TowerManager
 * or to the tower's construction. Merges, their results and work on towers travel back through the
 * Send functions to the On handlers. Merging, moving and removing also set guestDeleted on the
 * guest's towers, which stays set until Release clears it, so those three handlers must reply even
 * when they refuse.
 */
#include "game/battle/board/BoardRequests.h"

#include "game/battle/board/TowerManager.h"
#include "game/battle/board/merging/Merge.h"
#include "game/battle/match/GameControl.h"
#include "game/battle/units/databases/Tower_DB.h"
#include "game/multiplayer/RemoteCalls.h"

namespace TDCore {
namespace {

// ---------------------------------------------------------------- messages from the master

void OnMerge(UnitTower& dragged, UnitTower& target, bool destroyOldTower, bool destroyTargetTower) {
    if (&dragged == &target) return;
    Merge merge(dragged, target);
    merge.destroyOldTower = destroyOldTower;
    merge.destroyTargetTower = destroyTargetTower;
    merge.Follow();
}

// Builds a new Merge from the two towers, so nothing has to be kept from the earlier OnMerge.
void OnMergeResult(UnitTower& dragged, UnitTower& target, UnitTower* result) {
    Merge(dragged, target).ShowResult(result);
}

void OnWork(UnitTower& tower, bool isSale) { tower.construction.Follow(isSale); }

const RemoteCall<&OnMerge> merged{"TowersMerged", From::Master};
const RemoteCall<&OnMergeResult> mergeResult{"MergeResult", From::Master};
const RemoteCall<&OnWork> workBegun{"TowerWork", From::Master};
const RemoteCall<&BoardRequests::Release> release{"ReleaseTower", From::Master};

// ---------------------------------------------------------------- requests to the master

bool TakesRequests() { return RemoteCalls::IsMaster() && TowerManager::ReadyForSpawn() && !GameControl::IsGameOver(); }

// The side comes from the sender and not from the message, so a guest can't act on the other
// side's towers. The null check serves RequestMerge, whose towers arrive as pointers.
bool MayUse(const Sender& sender, const UnitTower* tower) {
    return TakesRequests() && tower != nullptr && tower->IsPlayer == sender.OwnSide() && !tower->IsDestroyed();
}

/// Lets the guest's towers that still exist act again, whatever the request's result was.
void ReleaseAll(std::initializer_list<UnitTower*> named) {
    for (UnitTower* tower : named)
        if (tower != nullptr && RemoteCalls::IdOf(*tower) != 0) release.ToOthers(*tower);
}

void RequestPurchase(const Sender& sender) {
    if (TakesRequests()) TowerManager::BuyTower(sender.OwnSide());
}

// Ids of the free ground are sorted out first, because no board has a node with such an id. On a
// board, the rules must also allow building by hand, and the node must exist before IsFree may
// look at it.
bool MayChoose(bool side, int node) {
    if (FreeGround::IsNode(node)) return FreeGround::IsFree(node);
    const BuildPlatform& board = *TowerManager::GetPlatform(side);
    return TowerManager::Instance()->rules.buildsByHand && board.GetNode(node) && board.IsFree(*board.GetNode(node));
}

void RequestBuild(const Sender& sender, int cardId, int node) {
    const bool side = sender.OwnSide();
    // The order matters: MayChoose uses the TowerManager instance and the platform, so
    // TakesRequests comes first. DeckHas restricts the card to the side's deck before the
    // database's result is dereferenced.
    if (TakesRequests() && TowerManager::DeckHas(side, cardId) && MayChoose(side, node))
        TowerManager::BuildNewTower(*Tower_DB::GetByPlayerInfoStaticID(cardId), side, node);
}

void RequestMerge(const Sender& sender, UnitTower* dragged, UnitTower* target) {
    if (MayUse(sender, dragged) && MayUse(sender, target)) TowerManager::MergeTower(*dragged, *target);
    // Stays outside the condition, because a refused merge would otherwise leave both towers
    // waiting on the guest.
    ReleaseAll({dragged, target});
}

void RequestMove(const Sender& sender, UnitTower& tower, int node) {
    if (MayUse(sender, &tower)) TowerManager::MoveTower(tower, node);
    ReleaseAll({&tower});
}

void RequestRemoval(const Sender& sender, UnitTower& tower) {
    // A stunned tower isn't removed, but it is still released below.
    if (MayUse(sender, &tower) && !tower.IsStunned()) TowerManager::RemoveTowerImmediate(tower);
    ReleaseAll({&tower});
}

// No release follows here or in the sale and upgrade handlers, because their AskTo functions don't
// set guestDeleted.
void RequestRefill(const Sender& sender, UnitTower& tower, UnitTower& filler) {
    if (MayUse(sender, &tower) && TowerManager::CanAmmoRefill(tower, filler)) TowerManager::RefillTowerAmmo(tower);
}

void RequestSale(const Sender& sender, UnitTower& tower) {
    if (MayUse(sender, &tower)) tower.construction.Sell();
}

void RequestPaidUpgrade(const Sender& sender, UnitTower& tower, int option) {
    if (MayUse(sender, &tower)) tower.construction.Upgrade(option);
}

// From::Anyone lets guests call these, so each handler checks the request itself. The messages
// above are accepted from the master only.
const RemoteCall<&RequestBuild> requestBuild{"BuildByHand", From::Anyone};
const RemoteCall<&RequestSale> requestSale{"SellTower", From::Anyone};
const RemoteCall<&RequestPaidUpgrade> requestPaidUpgrade{"UpgradeTower", From::Anyone};
const RemoteCall<&RequestPurchase> requestPurchase{NetworkGameEvent::BuildTower, From::Anyone};
// Despite its name, this event carries the request to merge, and BuildTower above carries the
// purchase.
const RemoteCall<&RequestMerge> requestMerge{NetworkGameEvent::ConditionalBuildTower, From::Anyone};
const RemoteCall<&RequestRemoval> requestRemoval{NetworkGameEvent::RemoveTower, From::Anyone};
const RemoteCall<&RequestMove> requestMove{"MoveTower", From::Anyone};
const RemoteCall<&RequestRefill> requestRefill{"RefillTower", From::Anyone};

} // namespace

// ---------------------------------------------------------------- sending

void BoardRequests::AskToBuy() {
    requestPurchase.ToMaster();
    RemoteCalls::SendUrgently();
}

void BoardRequests::AskToBuild(const UnitTower& card, int node) {
    requestBuild.ToMaster(card.PlayerInfoStaticId, node);
    RemoteCalls::SendUrgently();
}

void BoardRequests::AskToMerge(UnitTower& dragged, UnitTower& target) {
    // Both towers wait from here on, and the master names both in its release.
    dragged.guestDeleted = target.guestDeleted = true;
    requestMerge.ToMaster(&dragged, &target);
    RemoteCalls::SendUrgently();
}

void BoardRequests::AskToMove(UnitTower& tower, int node) {
    tower.guestDeleted = true;
    requestMove.ToMaster(tower, node);
    RemoteCalls::SendUrgently();
}

void BoardRequests::AskToRemove(UnitTower& tower) {
    tower.guestDeleted = true;
    requestRemoval.ToMaster(tower);
}

// Fills the guest's copy before the master has answered. With 3 of 10 rounds left, the copy goes
// to 10 and one request is sent; the next call returns at the first line.
void BoardRequests::AskToRefill(UnitTower& tower, UnitTower& filler) {
    if (tower.remainingAmmo >= tower.Level().maxAmmo) return;
    tower.UpdateRemainingAmmo(tower.Level().maxAmmo); // otherwise the guest would ask again in the next frame
    requestRefill.ToMaster(tower, filler);
}

void BoardRequests::AskToSell(UnitTower& tower) { requestSale.ToMaster(tower); }

void BoardRequests::AskToUpgrade(UnitTower& tower, int option) { requestPaidUpgrade.ToMaster(tower, option); }

void BoardRequests::Release(UnitTower& tower) {
    // The exchange reads and clears the flag in one step, so the drag status is reset only for a
    // tower that was waiting. A repeated release does nothing.
    if (std::exchange(tower.guestDeleted, false)) tower.SetTowerDragStatus(false);
}

void BoardRequests::SendMergeResult(const Merge& merge, UnitTower* result) {
    mergeResult.ToOthers(merge.dragged, merge.target, result);
}

void BoardRequests::SendWork(UnitTower& tower, bool isSale) { workBegun.ToOthers(tower, isSale); }

void BoardRequests::SendMerge(const Merge& merge) {
    // Sends both destroy flags, because OnMerge builds its own Merge and would otherwise not know
    // which towers this one removes.
    merged.ToOthers(merge.dragged, merge.target, merge.destroyOldTower, merge.destroyTargetTower);
    RemoteCalls::SendUrgently();
}

} // namespace TDCore
