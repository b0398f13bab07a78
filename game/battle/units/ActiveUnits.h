#pragma once

#include "game/battle/board/TowerType.h"

#include <glm/vec3.hpp>
#include <vector>

namespace TDCore {

class Unit;
class UnitCreep;
class UnitTower;

/// Knows every creep on both boards, in spawn order, and finds those near a point.
/// Use a `UnitList` with the functions that fill a list.
class ActiveUnits {
public:
    // A creep is in the list from the end of its `Init` until it dies, reaches its exit or merges into a boss.
    static void Add(Unit& unit);
    static void Remove(Unit& unit);

    /// Returns only living creeps. Copy the list before you do anything that could kill or spawn one.
    static const std::vector<Unit*>& GetActiveUnitList();

    /// These find the creeps within a unit's reach.
    static void GetUnitsWithinRange(std::vector<Unit*>& found, const UnitTower& tower);
    static void GetUnitsWithinRange(std::vector<Unit*>& found, const Unit& source, float range, TargetGroup group);
    /// In a duel, a side reaches the creeps on its own board. In co-op, it also reaches those on the other path, but
    /// only past its second waypoint, or anywhere with `hitOppCreeps`.
    static void GetUnitsWithinRange(std::vector<Unit*>& found, const glm::vec3& pos, float range, TargetGroup group,
                                    bool isPlayer, bool hitOppCreeps = false);
    /// Finds creeps on the board that isn't the tower's own.
    static void GetOppCreepsWithinRange(std::vector<Unit*>& found, const UnitTower& tower, const glm::vec3& pos,
                                        float range);

    /// Returns the creep that is nearest to the end of a side's path, or nullptr if there is none.
    static UnitCreep* GetFurthestCreep(bool isPlayer, bool onlyRegularCreeps);
    /// Returns how far a side's leading creeps still have to walk, on average, or `fallback` if none of its creeps is
    /// walking. Returns 0 if the side has lost all its lives. With `useSqr`, distances are squared.
    static float GetAverageCreepDistance(bool isPlayer, int creepsToAverage, bool useSqr, int fallback);
};

} // namespace TDCore
