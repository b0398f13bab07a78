/*
 * Links the paths of a match into a graph, finds the open routes through it and measures them.
 * `Init` builds the links and sections once, and `UpdateDistToEndOnAllPath` then refreshes what
 * depends on blocked ways. The shortest next path is chosen first, because the points and the
 * distance to the end both follow that choice. The searches go forwards through `nextPath` or
 * backwards through `prevPath`, and remember the paths they have entered, so that circles don't
 * trap them.
 */
#include "game/battle/waves/Path.h"

#include "game/battle/board/TowerManager.h"
#include "game/battle/units/ActiveUnits.h"
#include "game/battle/waves/UnitCreep.h"
#include "game/battle/waves/paths/AStar.h"

#include <algorithm>
#include <glm/geometric.hpp>

namespace TDCore {
namespace {

const engine::Registered<Path> registeredPath;

constexpr float widestOffset = 0.45f; // in cells
constexpr float endless = std::numeric_limits<float>::infinity();

// Shared by all paths and replaced by each `Init`. A start is listed once for each of its routes,
// so one whose way splits in two appears twice in `startOfEachRoute`.
std::vector<engine::Ref<Path>> individualPathList, startOfEachRoute;

bool Holds(std::span<const Path* const> paths, const Path* path) { return std::ranges::count(paths, path) > 0; }

// Begins at point 1 at the earliest, which leaves out the leg from the spawn point. With 4 points
// and a `startWP` of 0 or 1, it adds the legs 1 to 2 and 2 to 3.
template <class Measure> float SumOfLegs(const std::vector<glm::vec3>& points, int startWP, Measure measure) {
    float sum = 0;
    for (int i = std::max(startWP, 1); i + 1 < std::ssize(points); ++i) sum += measure(points[i + 1] - points[i]);
    return sum;
}

} // namespace

// ---------------------------------------------------------------- setting up

void Path::Init(const std::vector<Path*>& paths) {
    individualPathList.assign(paths.begin(), paths.end());
    for (int i = 0; i < std::ssize(paths); ++i) {
        Path& path = *paths[i];
        path.index = i;
        path.prevPath.clear();
        if (path.waypointTList.empty())
            path.waypointTList.assign(path.object->Children().begin(), path.object->Children().end());
        std::erase(path.waypointTList, nullptr);
    }
    // Needs the first loop to be finished for all paths: `Prepare` reads the waypoints of the next
    // paths and adds to their `prevPath`, which a later clearing would lose.
    for (Path* path : paths) path->Prepare();

    startOfEachRoute.clear();
    for (Path* path : paths) {
        Route sofar;
        std::vector<Route> routes;
        if (path->IsStart()) path->CollectRoutes(sofar, routes);
        startOfEachRoute.insert(startOfEachRoute.end(), routes.size(), path);
    }
    UpdateDistToEndOnAllPath();
    // The bypass ignores blocked ways, so this choice is made once here and isn't repeated when
    // towers change.
    for (Path* path : paths)
        if (path->nextPath.size() > 1 && AStar::EnableFlyingBypass())
            path->nextShortestIdxBypass = path->FindShortestNext(true);
}

void Path::Prepare() {
    isPlayer = object->name == playerName;
    dynamicOffset = std::min(dynamicOffset, widestOffset * TowerManager::gridSize);
    std::erase_if(nextPath, [](const engine::Ref<Path>& next) { return !next || next->waypointTList.empty(); });
    // A looping path counts as an end, so it isn't recorded as leading into its next paths.
    for (const auto& next : nextPath)
        if (!loop) next->prevPath.emplace_back(this);

    wpSecList.clear();
    const int count = static_cast<int>(waypointTList.size());
    // A section has the next waypoint as its exit. The last one has an exit for each next path, in
    // the order of `nextPath`, so an index into `nextPath` also selects the exit.
    for (int i = 0; i < count; ++i) {
        std::vector<glm::vec3> exits;
        if (i + 1 < count) exits.push_back(waypointTList[i + 1]->transform.Position());
        else
            for (const auto& next : nextPath) exits.push_back(next->waypointTList.front()->transform.Position());
        WPSection& section = wpSecList.emplace_back(*this, *waypointTList[i]);
        if (i > 0 && !exits.empty())
            section.CrossPlatform(waypointTList[i - 1]->transform.Position(), exits, i + 1 == count);
    }
    Measure();
}

void Path::Measure() {
    points.clear();
    for (const WPSection& section : wpSecList) {
        const std::vector<glm::vec3>& way = section.GetWaypointList(nextShortestIdx, false);
        points.push_back(section.GetEntryPoint());
        // The entry point already stands for the first point of the way, so that one is skipped.
        if (!way.empty()) points.insert(points.end(), way.begin() + 1, way.end());
    }
}

Path* Path::At(int index) {
    return index >= 0 && index < std::ssize(individualPathList) ? individualPathList[index].Get() : nullptr;
}

Path* Path::OfSide(bool isPlayer) {
    for (const auto& path : individualPathList)
        if (path && (isPlayer ? path->isPlayer : path->object->name == opponentName)) return path.Get();
    return nullptr;
}

std::vector<Path*> Path::GetAllStartingPath() {
    std::vector<Path*> starts;
    for (const auto& path : startOfEachRoute)
        if (path) starts.push_back(path.Get());
    return starts;
}

// ---------------------------------------------------------------- points and lengths

const std::vector<glm::vec3>& Path::GetWP(int section, bool bypass) const {
    static const std::vector<glm::vec3> none;
    return section >= 0 && section < GetWPCount() ? wpSecList[section].GetWaypointList(nextShortestIdx, bypass) : none;
}

float Path::GetRemainingDistance(int startWP) const {
    return SumOfLegs(points, startWP, [](const glm::vec3& leg) { return glm::length(leg); });
}
float Path::GetSqrRemainingDistance(int startWP) const {
    return SumOfLegs(points, startWP, [](const glm::vec3& leg) { return glm::dot(leg, leg); });
}

// `next` must be one of the next paths; otherwise the result is the size of `nextPath`, which is
// no valid index.
int Path::IndexOfNext(const Path& next) const {
    return static_cast<int>(std::ranges::find_if(nextPath, [&](const auto& each) { return each == &next; }) -
                            nextPath.begin());
}

// Adds the gaps between neighbouring sections and, unless `bypass` is set, the way inside each
// section after the first. Only the last section can have several exits, so the gaps use exit 0.
float Path::LengthTowards(const Path* next, bool bypass) const {
    if (wpSecList.empty()) return 0;
    const int exit = next != nullptr ? IndexOfNext(*next) : 0;
    float length = 0;
    for (int i = 1; i < GetWPCount(); ++i) {
        length += glm::distance(wpSecList[i - 1].GetExitPoint(0), wpSecList[i].GetEntryPoint());
        if (!bypass) length += wpSecList[i].Length(exit);
    }
    return next != nullptr ? length + glm::distance(wpSecList.back().GetExitPoint(exit), next->GetSpawnPoint())
                           : length;
}

// ---------------------------------------------------------------- routes

void Path::CollectRoutes(Route& sofar, std::vector<Route>& routes) const {
    if (Holds(sofar, this)) return; // the paths form a circle
    sofar.push_back(this);
    if (IsEnd()) routes.push_back(sofar);
    else
        for (const auto& next : nextPath) next->CollectRoutes(sofar, routes);
    // Restores `sofar`, so that the caller's next branch continues from the same beginning.
    sofar.pop_back();
}

// A cut makes a route infinitely long, and infinity is never below `least`, so the result is -1 if
// all routes are cut. Lengths of 12, infinity and 9 select the next path of the third route;
// between equal lengths the earlier route wins.
int Path::FindShortestNext(bool bypass) const {
    Route sofar;
    std::vector<Route> routes;
    CollectRoutes(sofar, routes);
    int shortest = -1;
    float least = endless;
    for (const Route& route : routes) {
        float length = 0;
        for (std::size_t i = 0; i < route.size(); ++i) {
            const Path* next = i + 1 < route.size() ? route[i + 1] : nullptr;
            const bool isCut = next != nullptr && (next->IsBlocked() || route[i]->IsExitBlocked(*next));
            length += isCut && !bypass ? endless : route[i]->LengthTowards(next, bypass);
        }
        if (route.size() < 2 || !(length < least)) continue;
        least = length;
        shortest = IndexOfNext(*route[1]);
    }
    return shortest;
}

Path* Path::GetNextShortestPath(bool bypass) const {
    const int next = bypass ? nextShortestIdxBypass : nextShortestIdx;
    return next >= 0 && next < std::ssize(nextPath) ? nextPath[next].Get() : nullptr;
}

float Path::CalculateDistToEnd() const {
    float length = 0;
    const Path* path = this;
    // The number of steps is limited to the number of paths, so a circle of shortest next paths
    // ends with infinity instead of running forever.
    for (std::size_t i = 0; i < individualPathList.size() && path != nullptr && path->hasValidDestination; ++i) {
        if (path->IsEnd()) return length + path->LengthTowards(nullptr, false);
        const Path* next = path->GetNextShortestPath(false);
        length += path->LengthTowards(next, false);
        path = next;
    }
    return endless;
}

void Path::UpdateDistToEndOnAllPath() {
    for (const auto& path : individualPathList) {
        // With fewer than two next paths there is nothing to choose, and the index keeps its
        // initial 0.
        if (path->nextPath.size() < 2) continue;
        const int shortest = path->FindShortestNext(false);
        if (std::exchange(path->nextShortestIdx, shortest) == shortest) continue;
        // The choice has changed, which concerns the creeps at the last waypoint of this path:
        // with 5 sections, those whose `wpIdx` is 4.
        for (Unit* unit : ActiveUnits::GetActiveUnitList())
            if (UnitCreep& creep = *unit->GetCreep(); creep.path == path && creep.wpIdx + 1 == path->GetWPCount())
                creep.ForceAltPath();
    }
    for (const auto& path : individualPathList) {
        path->Measure();
        path->hasValidDestination = path->HasValidDestination();
    }
    // Needs a loop of its own, because the distance of a path also reads `hasValidDestination` of
    // the paths after it.
    for (const auto& path : individualPathList) path->cachedDistToEnd = path->CalculateDistToEnd();
}

// ---------------------------------------------------------------- blocked ways

bool Path::IsBlocked() const { return std::ranges::any_of(wpSecList, &WPSection::IsBlocked); }

// Only a last section that branches can block single exits; it then has no points for the way to
// that exit.
bool Path::IsExitBlocked(const Path& next) const {
    return HasBranchingPlatformEnd() && wpSecList.back().GetWaypointList(IndexOfNext(next), false).empty();
}

bool Path::HasValidDestination(std::span<const Path* const> ignore) const {
    // Ignored paths count as already entered, so the search doesn't step into them. This path
    // itself is searched even if it is in the list.
    std::vector<const Path*> closed(ignore.begin(), ignore.end());
    return ReachesEnd(closed);
}

bool Path::ReachesEnd(std::vector<const Path*>& closed) const {
    if (IsBlocked()) return false;
    if (IsEnd()) return true;
    // Stays in the list after a failure, so that a path which several others lead to is searched
    // only once.
    closed.push_back(this);
    return std::ranges::any_of(
        nextPath, [&](const auto& next) { return !Holds(closed, next.Get()) && next->ReachesEnd(closed); });
}

bool Path::HasAlternatePath(std::span<const Path* const> ignore) const {
    std::vector<const Path*> visited;
    return HasOtherBranch(ignore, visited);
}

// Goes back one path at a time and looks at the other ways out of each. If A leads to B and C, and
// B leads to D, the search from D finds nothing at B, then finds C at A.
bool Path::HasOtherBranch(std::span<const Path* const> ignore, std::vector<const Path*>& visited) const {
    if (Holds(visited, this)) return false;
    visited.push_back(this);
    for (const auto& before : prevPath) {
        for (const auto& other : before->nextPath) {
            if (other == this || Holds(ignore, other.Get()) || before->IsExitBlocked(*other)) continue;
            // The stored flag is tested first: a path without an open end can't gain one by
            // ignoring more paths, so the search is spared.
            if (other->hasValidDestination && other->HasValidDestination(ignore)) return true;
        }
        if (before->HasOtherBranch(ignore, visited)) return true;
    }
    return false;
}

void Path::Describe(engine::Fields& f) {
    Component::Describe(f);
    // Lists the settings only. The index, sections, points and links back are built from them by
    // `Init`.
    f("waypointTList", waypointTList)("nextPath", nextPath)("dynamicOffset", dynamicOffset);
    f("loop", loop)("warpToStart", warpToStart);
}

} // namespace TDCore
