#pragma once

#include "engine/core/Ref.h"
#include "game/battle/board/UnitTower.h"

#include <glm/vec3.hpp>

namespace TDCore {

/// A place for a tower: a cell of a board, or a point beside the boards.
struct NodeTD {
    int ID = 0;
    glm::vec3 pos{0};
    bool walkable = true;         ///< False if there is an obstacle on the node.
    bool blockedForTower = false; ///< If true, no tower can be built here. Doesn't stop creeps.
    int teslaCharge = 0;          ///< The charge that tesla towers have collected here. It remains when they are gone.
    /// The tower that stands here. This field is the only source of truth.
    engine::Ref<UnitTower> occupiedTower;

    UnitTower* GetTower() const { return occupiedTower.Get(); }
    bool IsOccupied() const { return static_cast<bool>(occupiedTower); }
    bool IsBlockedForTower() const { return !walkable || blockedForTower; }
    /// Returns whether creeps can't cross the node. They walk over mines.
    bool IsBlocked() const { return !walkable || (occupiedTower && occupiedTower->towerType != TowerType::Mine); }
};

} // namespace TDCore
