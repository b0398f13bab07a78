#pragma once

#include "game/battle/board/TowerArgs.h"
#include "game/battle/board/UnitTower.h"

#include <optional>

namespace TDCore {

/// One tower to be built:
///
///     TowerManager::BuildTower({.prefab = card, .isPlayer = true, .nodeId = 7, .level = 2});
struct TowerContract {
    const UnitTower* prefab = nullptr; ///< A template. With none, nothing is built.
    bool isPlayer = false;
    int nodeId = -1;     ///< -1: a random free one.
    int level = 0;       ///< At most the card's highest is built.
    bool useRsc = false; ///< The side pays its price.
    bool playStandardMergeEffect = true;
    bool playSpawnAnim = true;

    /// The towers that it replaces. It may take their nodes, and whoever builds it removes them afterwards.
    engine::Ref<UnitTower> oldTower, otherOldTower;

    // What it inherits.
    std::optional<int> remainingAmmo;
    float cooldown = 0;
    TowerArgs towerArgs;

    /// A fresh tower like this one, in its place.
    static TowerContract FromTower(UnitTower& tower);
    /// The same with its ammunition and the time to its next attack.
    static TowerContract Continuing(UnitTower& tower);

    int CardId() const { return prefab != nullptr ? prefab->PlayerInfoStaticId : -1; }
};

} // namespace TDCore
