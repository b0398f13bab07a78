#pragma once

#include "engine/core/Ref.h"
#include "game/battle/board/UnitTower.h"

#include <glm/vec3.hpp>

namespace TDCore {

/// One place of a board.
struct NodeTD {
    int ID = 0;
    glm::vec3 pos{0};
    bool walkable = true;         ///< No obstacle stands on it.
    bool blockedForTower = false; ///< Creeps may cross it, but nothing is built there.
    int teslaCharge = 0;          ///< What tesla towers have left in the ground.
    /// The only truth about who stands where.
    engine::Ref<UnitTower> occupiedTower;

    UnitTower* GetTower() const { return occupiedTower.Get(); }
    bool IsOccupied() const { return static_cast<bool>(occupiedTower); }
    bool IsBlockedForTower() const { return !walkable || blockedForTower; }
    /// For creeps, who walk over mines.
    bool IsBlocked() const { return !walkable || (occupiedTower && occupiedTower->towerType != TowerType::Mine); }
};

} // namespace TDCore
