#include "game/battle/units/ActiveUnits.h"

#include "game/battle/board/UnitTower.h"
#include "game/battle/match/GameControl.h"
#include "game/battle/waves/UnitCreep.h"

#include <algorithm>
#include <numeric>

namespace TDCore {

static std::vector<Unit*> activeUnitList;

void ActiveUnits::Add(Unit& unit) { activeUnitList.push_back(&unit); }
void ActiveUnits::Remove(Unit& unit) { std::erase(activeUnitList, &unit); }

const std::vector<Unit*>& ActiveUnits::GetActiveUnitList() {
    std::erase_if(activeUnitList, [](const Unit* unit) { return unit->hp <= 0; });
    return activeUnitList;
}

void ActiveUnits::GetUnitsWithinRange(std::vector<Unit*>& found, const UnitTower& tower) {
    GetUnitsWithinRange(found, tower, tower.Get(&Stats::attackRange), tower.GetTargetGroup());
}

void ActiveUnits::GetUnitsWithinRange(std::vector<Unit*>& found, const Unit& source, float range, TargetGroup group) {
    GetUnitsWithinRange(found, source.GetPos(), range, group, source.IsPlayer);
}

/// In co-op, creeps of the other path can be reached from their third waypoint on.
static bool CoopSideReaches(Unit& unit, bool isPlayer, bool hitOppCreeps) {
    const UnitCreep* creep = unit.GetCreep();
    if (creep == nullptr || !creep->path) return false;
    return hitOppCreeps || creep->IsPlayer == isPlayer || creep->GetWPIdx() >= 2;
}

void ActiveUnits::GetUnitsWithinRange(std::vector<Unit*>& found, const glm::vec3& pos, float range, TargetGroup group,
                                      bool isPlayer, bool hitOppCreeps) {
    found.clear();
    const bool coop = GameControl::IsCoopMode();
    for (Unit* unit : activeUnitList) {
        if (!coop && unit->IsPlayer != isPlayer) continue;
        const float reach = unit->unitRadius + range;
        const glm::vec3 way = unit->GetPos() - pos;
        if (std::abs(way.x) >= reach || std::abs(way.z) >= reach) continue; // most are far away: no root for them
        if (!(glm::length(way) < reach) || unit->hp <= 0) continue;
        if (group != TargetGroup::All && unit->IsFlying() != (group == TargetGroup::Air)) continue;
        if (coop && !CoopSideReaches(*unit, isPlayer, hitOppCreeps)) continue;
        found.push_back(unit);
    }
}

void ActiveUnits::GetOppCreepsWithinRange(std::vector<Unit*>& found, const UnitTower& tower, const glm::vec3& pos,
                                          float range) {
    found.clear();
    for (Unit* unit : activeUnitList) {
        if (unit->IsPlayer == tower.IsPlayer || unit->hp <= 0) continue;
        if (glm::distance(pos, unit->GetPos()) < unit->unitRadius + range) found.push_back(unit);
    }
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
        if (glm::dot(target, target) < 1e-10f) continue; // it doesn't walk yet
        const int waypoint = unit->GetWPIdx();
        distances.push_back(useSqr ? unit->GetSqrDistToTargetPos() + path->GetSqrRemainingDistance(waypoint)
                                   : unit->GetDistToTargetPos() + path->GetRemainingDistance(waypoint));
    }
    const std::size_t count = std::min<std::size_t>(distances.size(), std::max(creepsToAverage, 0));
    if (count == 0) return static_cast<float>(fallback);
    std::ranges::partial_sort(distances, distances.begin() + count);
    return std::accumulate(distances.begin(), distances.begin() + count, 0.0f) / static_cast<float>(count);
}

} // namespace TDCore
