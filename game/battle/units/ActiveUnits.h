#pragma once

#include "game/battle/board/TowerType.h"

#include <glm/vec3.hpp>
#include <vector>

namespace TDCore {

class Unit;
class UnitCreep;
class UnitTower;

/// Every creep of both boards, in the order of spawning, and who of them is near a point.
/// The queries fill a list that the caller owns; `UnitList` is made for it.
class ActiveUnits {
public:
    // A creep counts from the end of its `Init` until it dies, arrives or merges into a boss.
    static void Add(Unit& unit);
    static void Remove(Unit& unit);

    /// Only living ones. Copy the list before doing anything that could kill or spawn.
    static const std::vector<Unit*>& GetActiveUnitList();

    /// Creeps that the tower can reach.
    static void GetUnitsWithinRange(std::vector<Unit*>& found, const UnitTower& tower);
    static void GetUnitsWithinRange(std::vector<Unit*>& found, const Unit& source, float range, TargetGroup group);
    /// In a one-against-one match a side reaches the creeps on its own board. In co-op it reaches those of the other
    /// path once they have come to its part of the board, or at once with `hitOppCreeps`.
    static void GetUnitsWithinRange(std::vector<Unit*>& found, const glm::vec3& pos, float range, TargetGroup group,
                                    bool isPlayer, bool hitOppCreeps = false);
    /// Creeps on the other side's board.
    static void GetOppCreepsWithinRange(std::vector<Unit*>& found, const UnitTower& tower, const glm::vec3& pos,
                                        float range);

    /// The creep that is nearest to the end of a side's path. None without creeps.
    static UnitCreep* GetFurthestCreep(bool isPlayer, bool onlyRegularCreeps);
    /// How far a side's leading creeps still have to go, on average; `fallback` without creeps.
    static float GetAverageCreepDistance(bool isPlayer, int creepsToAverage, bool useSqr, int fallback);
};

} // namespace TDCore
