/*
 * Reacts to towers that change the ways across boards, and judges in advance whether a new tower
 * would leave creeps a way. FollowTowers lets each board section update its own ways, then
 * Redirect turns back or reroutes the creeps that this concerns. CheckForNode changes nothing: it
 * gathers the sections that a tower would cut and asks CheckForNodeAlt about each.
 */
#include "game/battle/waves/paths/PathRerouter.h"

#include "game/battle/units/ActiveUnits.h"
#include "game/battle/waves/UnitCreep.h"

namespace TDCore {

static std::vector<UnitCreep*> CreepsOn(const Path& path) {
    std::vector<UnitCreep*> creeps;
    for (Unit* unit : ActiveUnits::GetActiveUnitList())
        if (unit->GetCreep()->path == &path) creeps.push_back(unit->GetCreep());
    return creeps;
}

void PathRerouter::FollowTowers() {
    bool changed = false;
    for (int index = 0; Path* path = Path::At(index); ++index) {
        for (int i = 0; i < path->GetWPCount(); ++i) {
            // IsPlatform has to come first, because WPSection::FollowTowers uses the board without
            // a check.
            if (!path->wpSecList[i].IsPlatform() || !path->wpSecList[i].FollowTowers()) continue;
            Redirect(*path, i);
            changed = true;
        }
    }
    if (changed) Path::UpdateDistToEndOnAllPath();
}

void PathRerouter::Redirect(const Path& path, int section) {
    const WPSection& changed = path.GetWpSec(section);
    for (UnitCreep* creep : CreepsOn(path)) {
        if (creep->EnableBypass() || creep->wpIdx > section) continue;
        // Even if the entry is cut off from the exits, a creep that is already past the new tower
        // may still get out forwards.
        const bool getsThrough = creep->wpIdx == section && !changed.GetPathForUnit(*creep, true).empty();
        if (changed.IsBlocked() && !getsThrough) {
            if (!creep->reverse) creep->Reverse();
        } else if (creep->wpIdx == section) {
            creep->ForceAltPath();
        }
    }
}

bool PathRerouter::CheckForNode(const BuildPlatform& platform, int node) {
    // Both lists share their indices. They are completed before the first check, since
    // HasAlternatePath needs all the paths that would be cut.
    std::vector<const Path*> cut;
    std::vector<int> cutSections;
    for (int index = 0; const Path* path = Path::At(index); ++index) {
        for (int i = 0; i < path->GetWPCount(); ++i) {
            if (path->GetWpSec(i).Platform() != &platform || path->GetWpSec(i).CheckForNode(node)) continue;
            cut.push_back(path);
            cutSections.push_back(i);
        }
    }
    for (std::size_t i = 0; i < cut.size(); ++i)
        if (!CheckForNodeAlt(*cut[i], cutSections[i], node, cut)) return false;
    return true;
}

bool PathRerouter::CheckForNodeAlt(const Path& path, int section, int node, std::span<const Path* const> cut) {
    if (!path.HasAlternatePath(cut)) return false;
    int lowest = path.GetWPCount(), highest = -1;
    for (int i = 0; i < path.GetWPCount(); ++i) {
        if (!path.GetWpSec(i).IsBlocked()) continue;
        lowest = std::min(lowest, i);
        highest = i;
    }
    if (highest < 0 || (lowest < section && highest > section)) return true;

    // No creep may get trapped between this section and the nearest one that is blocked already.
    const int blocked = lowest < section ? highest : lowest;
    const WPSection &here = path.GetWpSec(section), &there = path.GetWpSec(blocked);
    const bool leavesForward = blocked < section;
    return std::ranges::all_of(CreepsOn(path), [&](const UnitCreep* creep) {
        const int at = creep->wpIdx;
        if (blocked == section) return at != section || here.HasExitPath(*creep, node);
        if (at == section) return !here.GetPathForUnit(*creep, leavesForward, node).empty();
        if (at == blocked) return !there.GetPathForUnit(*creep, !leavesForward).empty();
        return at < std::min(section, blocked) || at > std::max(section, blocked);
    });
}

} // namespace TDCore
