#include "game/battle/board/BoardRequests.h"

#include "game/battle/board/TowerManager.h"
#include "game/battle/match/GameControl.h"
#include "game/battle/units/databases/LevelPerk_DB.h"
#include "game/battle/units/databases/Tower_DB.h"
#include "game/multiplayer/RemoteCalls.h"

#include <algorithm>

namespace TDCore {
namespace {

/// The removals that belong to a request are sent in the same frame as it.
constexpr double removalsFollowWithinSeconds = 1;

// ---------------------------------------------------------------- the master's answers

void OnBuildRefused(int node) {
    if (BuildPlatform* platform = TowerManager::GetPlatform(true)) platform->UnreserveNode(node);
}

void OnRemovalRefused(UnitTower& tower) {
    tower.guestDeleted = tower.isMerging = false;
    tower.SetTowerDragStatus(false);
}

const RemoteCall<&OnBuildRefused> buildRefused{"BuildRefused", From::Master};
const RemoteCall<&OnRemovalRefused> removalRefused{"RemovalRefused", From::Master};

// ---------------------------------------------------------------- what he checks

bool TakesRequests() { return RemoteCalls::IsMaster() && TowerManager::ReadyForSpawn() && !GameControl::IsGameOver(); }

/// Cards cross the boards, as copies of the other side's, so both decks count.
const UnitTower* CardOfThisMatch(int prefabID) {
    const UnitTower* prefab = Tower_DB::GetPrefab(prefabID);
    if (prefab == nullptr) return nullptr;
    const int card = prefab->PlayerInfoStaticId;
    return TowerManager::DeckHas(true, card) || TowerManager::DeckHas(false, card) ? prefab : nullptr;
}

UnitTower* TowerOf(const Sender& sender, int id) {
    const engine::SceneObject* object = RemoteCalls::Find(id);
    UnitTower* tower = object != nullptr ? object->GetComponent<UnitTower>() : nullptr;
    return tower != nullptr && tower->IsPlayer == sender.OwnSide() && !tower->IsDestroyed() ? tower : nullptr;
}

/// Whether a merge with this tower can give two levels: by a lucky sum, or by the perk of a helper.
bool CanLeap(const UnitTower& tower) {
    return tower.mergeEffect == MergeEffect::Math ||
           (tower.mergeEffect == MergeEffect::Supplement &&
            LevelPerk_DB::GetSelectedPerk(tower.PlayerInfoStaticId, tower.IsPlayer) != nullptr);
}

/// The highest level that the named towers can make of the contract. -1 when they can't make it at all.
int HighestLevel(const TowerContract& contract) {
    const UnitTower& first = *contract.oldTower;
    if (!contract.otherOldTower) {
        const bool allowed = contract.nodeId == first.nodeID ? first.mergeEffect == MergeEffect::Duplicate
                                                             : contract.prefab->prefabID == first.prefabID &&
                                                                   TowerManager::CanMoveTower(first, contract.nodeId);
        return allowed ? first.level : -1;
    }
    const UnitTower& second = *contract.otherOldTower;
    if (&first == &second || (contract.nodeId != first.nodeID && contract.nodeId != second.nodeID)) return -1;
    return std::min(first.level, second.level) + (CanLeap(first) || CanLeap(second) ? 2 : 1) +
           TowerManager::Instance()->rules.highestMergeBonus;
}

} // namespace

// ---------------------------------------------------------------- the master

UnitTower* BoardRequests::RequestBuildTower(const Sender& sender, int prefabID, int node, bool showMergeEffect,
                                            bool useRsc) {
    if (!TakesRequests()) return nullptr;
    UnitTower* tower = TowerManager::BuildAsAgreed({.prefab = CardOfThisMatch(prefabID),
                                                    .isPlayer = sender.OwnSide(),
                                                    .nodeId = node,
                                                    .useRsc = useRsc,
                                                    .playStandardMergeEffect = showMergeEffect});
    if (tower == nullptr) buildRefused.ToOthers(node);
    else if (useRsc) ++TowerManager::GetSide(sender.OwnSide()).spawnCounter;
    return tower;
}

UnitTower* BoardRequests::RequestConditionalBuildTower(const Sender& sender, int prefabID, int node, int level,
                                                       bool showMergeEffect, int oldTowerId, int otherOldTowerId,
                                                       const std::string& towerArgs) {
    if (!TakesRequests()) return nullptr;
    TowerContract contract{.prefab = CardOfThisMatch(prefabID),
                           .isPlayer = sender.OwnSide(),
                           .nodeId = node,
                           .playStandardMergeEffect = showMergeEffect,
                           .oldTower = TowerOf(sender, oldTowerId),
                           .otherOldTower = TowerOf(sender, otherOldTowerId),
                           .towerArgs = TowerArgs::FromJson(towerArgs)};
    const bool allStand = contract.oldTower && (otherOldTowerId == 0 || contract.otherOldTower);
    const int highest = allStand && contract.prefab != nullptr ? HighestLevel(contract) : -1;
    if (highest >= 0) {
        contract.level = std::min(level, highest);
        if (!contract.otherOldTower && node != contract.oldTower->nodeID) { // a move
            const TowerContract running = TowerContract::Continuing(*contract.oldTower);
            contract.cooldown = running.cooldown;
            contract.remainingAmmo = running.remainingAmmo;
        }
        if (UnitTower* tower = TowerManager::BuildAsAgreed(contract)) return tower;
    }

    buildRefused.ToOthers(node);
    for (const auto& named : {contract.oldTower, contract.otherOldTower})
        if (named) named->sparedUntil = engine::Time::Real() + removalsFollowWithinSeconds;
    return nullptr;
}

void BoardRequests::RequestRemoveTower(const Sender& sender, UnitTower& tower) {
    if (!TakesRequests() || tower.IsPlayer != sender.OwnSide()) return;
    if (engine::Time::Real() < std::exchange(tower.sparedUntil, 0)) removalRefused.ToOthers(tower);
    else TowerManager::RemoveTowerImmediate(tower);
}

// ---------------------------------------------------------------- the guest

static const RemoteCall<&BoardRequests::RequestBuildTower> build{NetworkGameEvent::BuildTower, From::Anyone};
static const RemoteCall<&BoardRequests::RequestConditionalBuildTower> buildInPlace{
    NetworkGameEvent::ConditionalBuildTower, From::Anyone};
static const RemoteCall<&BoardRequests::RequestRemoveTower> remove{NetworkGameEvent::RemoveTower, From::Anyone};

void BoardRequests::AskToBuild(const TowerContract& contract) {
    TowerManager::GetPlatform(true)->ReserveNode(contract.nodeId);
    const int prefabID = contract.prefab->prefabID;
    if (!contract.oldTower)
        return build.ToMaster(prefabID, contract.nodeId, contract.playStandardMergeEffect, contract.useRsc);
    buildInPlace.ToMaster(prefabID, contract.nodeId, contract.level, contract.playStandardMergeEffect,
                          RemoteCalls::IdOf(*contract.oldTower),
                          contract.otherOldTower ? RemoteCalls::IdOf(*contract.otherOldTower) : 0,
                          contract.towerArgs.ToJson());
}

void BoardRequests::AskToRemove(UnitTower& tower) {
    if (!tower.IsPlayer) return;
    tower.guestDeleted = true;
    remove.ToMaster(tower);
}

} // namespace TDCore
