/*
 * Keeps the list of active creeps together with compact markers that hold what a distance check
 * needs. Add and Remove change these lists together, so that they agree in content and order.
 * Range queries first pick by distance from the markers, then read the picked units to drop the
 * dead and those that the caller can't reach. A unit whose hp has run out may stay listed until
 * GetActiveUnitList sweeps it out or Remove is called, which is why the queries check hp
 * themselves.
 */
#include "game/battle/units/ActiveUnits.h"

#include "game/battle/board/UnitTower.h"
#include "game/battle/match/GameControl.h"
#include "game/battle/waves/UnitCreep.h"

#include <algorithm>
#include <numeric>

namespace TDCore {

namespace {

/// What a query needs to rule out a creep without reading it. None of this changes while the creep lives.
struct Marker {
    Unit* unit;
    const engine::Transform* place;
    // Copied when the unit is added, so unitRadius must be final by then.
    float radius;
};

std::vector<Unit*> activeUnitList;
// Markers for the creeps in `activeUnitList`, in its order: all, the other side's ([0]) and the player's ([1]).
std::vector<Marker> allMarkers, markersOfSide[2];

/// Finds units near a point. Doesn't branch on each result, so that the processor reads many positions at once.
void FindNear(std::vector<Unit*>& found, const std::vector<Marker>& markers, glm::vec3 middle, float range) {
    // Makes room for all markers, because the loop writes each unit before it knows whether the
    // unit counts.
    found.resize(markers.size());
    Unit** next = found.data();
    for (const Marker& marker : markers) {
        const glm::vec3 way = marker.place->Position() - middle;
        *next = marker.unit;
        // A hit moves the write position on, a miss leaves its slot to be overwritten. With A and
        // C near but not B, A is kept, B is written after it, C replaces B, and the resize keeps A
        // and C.
        next += glm::length(way) < marker.radius + range;
    }
    found.resize(static_cast<std::size_t>(next - found.data()));
}

} // namespace

void ActiveUnits::Add(Unit& unit) {
    activeUnitList.push_back(&unit);
    const Marker marker{&unit, &unit.Transform(), unit.unitRadius};
    allMarkers.push_back(marker);
    markersOfSide[unit.IsPlayer].push_back(marker);
}

void ActiveUnits::Remove(Unit& unit) {
    std::erase(activeUnitList, &unit);
    // Both sides are searched, so removal works whatever IsPlayer says by now.
    for (auto* markers : {&allMarkers, &markersOfSide[0], &markersOfSide[1]})
        std::erase_if(*markers, [&](const Marker& marker) { return marker.unit == &unit; });
}

const std::vector<Unit*>& ActiveUnits::GetActiveUnitList() {
    // Remove erases from the list that is being walked. Going backwards, this shifts only entries
    // that were already checked.
    for (std::size_t i = activeUnitList.size(); i-- > 0;)
        if (activeUnitList[i]->hp <= 0) Remove(*activeUnitList[i]);
    return activeUnitList;
}

void ActiveUnits::GetUnitsWithinRange(std::vector<Unit*>& found, const UnitTower& tower) {
    GetUnitsWithinRange(found, tower, tower.Get(&Stats::attackRange), tower.GetTargetGroup());
}

void ActiveUnits::GetUnitsWithinRange(std::vector<Unit*>& found, const Unit& source, float range, TargetGroup group) {
    GetUnitsWithinRange(found, source.GetPos(), range, group, source.IsPlayer);
}

/// Returns whether a side reaches a creep in co-op.
static bool CoopSideReaches(Unit& unit, bool isPlayer, bool hitOppCreeps) {
    const UnitCreep* creep = unit.GetCreep();
    if (creep == nullptr || !creep->path) return false;
    return hitOppCreeps || creep->IsPlayer == isPlayer || creep->GetWPIdx() >= 2;
}

void ActiveUnits::GetUnitsWithinRange(std::vector<Unit*>& found, const glm::vec3& pos, float range, TargetGroup group,
                                      bool isPlayer, bool hitOppCreeps) {
    // In a duel one side's markers are enough, but in co-op creeps of both sides may be within
    // reach and are sorted out below.
    const bool coop = GameControl::IsCoopMode();
    FindNear(found, coop ? allMarkers : markersOfSide[isPlayer], pos, range);
    std::erase_if(found, [&](Unit* unit) {
        if (unit->hp <= 0) return true;
        if (group != TargetGroup::All && unit->IsFlying() != (group == TargetGroup::Air)) return true;
        return coop && !CoopSideReaches(*unit, isPlayer, hitOppCreeps);
    });
}

void ActiveUnits::GetOppCreepsWithinRange(std::vector<Unit*>& found, const UnitTower& tower, const glm::vec3& pos,
                                          float range) {
    FindNear(found, markersOfSide[!tower.IsPlayer], pos, range);
    std::erase_if(found, [](const Unit* unit) { return unit->hp <= 0; });
}

UnitCreep* ActiveUnits::GetFurthestCreep(bool isPlayer, bool onlyRegularCreeps) {
    const Path* path = Path::OfSide(isPlayer);
    UnitCreep* furthest = nullptr;
    float least = std::numeric_limits<float>::infinity();
    for (Unit* unit : GetActiveUnitList()) {
        UnitCreep* creep = unit->GetCreep();
        if (creep == nullptr || !creep->path || creep->path != path) continue;
        if (onlyRegularCreeps && creep->unitName != "Base Creep") continue;
        const float distance = creep->GetDistToEnd();
        // On a tie, the creep that comes first in the list wins.
        if (distance >= least) continue;
        least = distance;
        furthest = creep;
    }
    return furthest;
}

float ActiveUnits::GetAverageCreepDistance(bool isPlayer, int creepsToAverage, bool useSqr, int fallback) {
    const Path* path = Path::OfSide(isPlayer);
    if (!GameControl::Available() || GameControl::Instance()->Life(isPlayer) <= 0 || path == nullptr) return 0;
    static std::vector<float> distances;
    distances.clear();
    for (const Unit* unit : activeUnitList) {
        if (unit->IsDestroyed() || unit->IsPlayer != isPlayer) continue;
        const glm::vec3 target = unit->GetTargetPos();
        if (glm::dot(target, target) < 1e-10f) continue; // it has no target yet
        const int waypoint = unit->GetWPIdx();
        distances.push_back(useSqr ? unit->GetSqrDistToTargetPos() + path->GetSqrRemainingDistance(waypoint)
                                   : unit->GetDistToTargetPos() + path->GetRemainingDistance(waypoint));
    }
    // A negative creepsToAverage counts as 0 and gives the fallback. For distances 9, 4, 7 and 2
    // and a creepsToAverage of 2, the partial sort brings 2 and 4 to the front and the result is
    // 3.
    const std::size_t count = std::min<std::size_t>(distances.size(), std::max(creepsToAverage, 0));
    if (count == 0) return static_cast<float>(fallback);
    std::ranges::partial_sort(distances, distances.begin() + count);
    return std::accumulate(distances.begin(), distances.begin() + count, 0.0f) / static_cast<float>(count);
}

} // namespace TDCore
