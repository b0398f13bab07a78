/*
 * Describes a standing tower as a contract, naming it as `oldTower` so that its successor may take
 * the occupied node.
 */
#include "game/battle/board/TowerContract.h"

#include "game/battle/units/databases/Tower_DB.h"

namespace TDCore {

TowerContract TowerContract::FromTower(UnitTower& tower) {
    return {.prefab = Tower_DB::GetPrefab(tower.prefabID),
            .isPlayer = tower.IsPlayer,
            .nodeId = tower.nodeID,
            .level = tower.level,
            .oldTower = &tower};
}

TowerContract TowerContract::Continuing(UnitTower& tower) {
    TowerContract contract = FromTower(tower);
    contract.playStandardMergeEffect = false;
    contract.cooldown = tower.cooldown;
    // Left unset for cards without ammunition, so `BuildWithoutPreProcess` doesn't touch it.
    if (tower.Level().useAmmo) contract.remainingAmmo = tower.remainingAmmo;
    return contract;
}

} // namespace TDCore
