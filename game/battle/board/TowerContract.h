#pragma once

#include "game/battle/board/TowerArgs.h"
#include "game/battle/board/UnitTower.h"

#include <optional>

namespace TDCore {

/// Describes a tower to build:
///
///     TowerManager::BuildTower({.prefab = card, .isPlayer = true, .nodeId = 7, .level = 2});
struct TowerContract {
    const UnitTower* prefab = nullptr; ///< A template. `BuildRandomTower` chooses it itself.
    bool isPlayer = false;
    int nodeId = -1;     ///< -1 for a random free node.
    int level = 0;       ///< Limited to the card's levels.
    bool useRsc = false; ///< Whether the side pays for the tower.
    bool playStandardMergeEffect = true;
    bool playSpawnAnim = true;

    /// Towers that the new one replaces and whose node it may take. The caller removes them.
    engine::Ref<UnitTower> oldTower, otherOldTower;

    // What the new tower inherits.
    std::optional<int> remainingAmmo;
    float cooldown = 0;
    TowerArgs towerArgs;

    /// Describes a new tower of the same card and level, on the same node as `tower`.
    static TowerContract FromTower(UnitTower& tower);
    /// Like `FromTower`, but the new tower inherits the ammunition and the time to the next attack.
    static TowerContract Continuing(UnitTower& tower);

    int CardId() const { return prefab != nullptr ? prefab->PlayerInfoStaticId : -1; }
};

} // namespace TDCore
