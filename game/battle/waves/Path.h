#pragma once

#include "engine/scene/Component.h"
#include "game/battle/waves/paths/WPSection.h"

#include <span>
#include <vector>

namespace TDCore {

/// A chain of waypoints that creeps walk. The player's is called "Path_Player", the other side's "Path_Opponent". A
/// path may lead into others; creeps then take the shortest route that is open.
class Path : public engine::Component {
public:
    static constexpr std::string_view playerName = "Path_Player", opponentName = "Path_Opponent";

    std::vector<engine::Ref<engine::SceneObject>> waypointTList; ///< None named: its children, in their order.
    std::vector<engine::Ref<Path>> nextPath;
    float dynamicOffset = 0;  ///< How far beside the line creeps walk at most.
    bool loop = false;        ///< Creeps that reach its end go round again,
    bool warpToStart = false; ///< with a jump.

    // ---------------------------------------------------------------- all paths of a match
    /// Sets up these, and the routes through them.
    static void Init(const std::vector<Path*>& paths);
    /// None outside a match.
    static Path* OfSide(bool isPlayer);
    /// The first path of each route.
    static std::vector<Path*> GetAllStartingPath();
    /// A path's index is the same on both devices, whatever each of them calls it.
    static Path* At(int index);
    int Index() const { return index; }
    /// After ways have changed: which routes are open, which are the shortest, and how long.
    static void UpdateDistToEndOnAllPath();

    // ---------------------------------------------------------------- its points
    bool IsPlayer() const { return isPlayer; }
    int GetWPCount() const { return static_cast<int>(wpSecList.size()); }
    const WPSection& GetWpSec(int section) const { return wpSecList.at(section); }
    /// The points of a section; none outside the path.
    const std::vector<glm::vec3>& GetWP(int section, bool bypass) const;
    glm::vec3 GetSpawnPoint() const { return GetWpSec(0).GetEntryPoint(); }
    const std::vector<glm::vec3>& GetAllWaypointList() const { return points; }

    // ---------------------------------------------------------------- where it leads
    bool hasValidDestination = true;
    bool IsStart() const { return prevPath.empty(); }
    bool IsEnd() const { return loop || nextPath.empty(); }
    bool HasBranchingPlatformEnd() const { return !wpSecList.empty() && wpSecList.back().IsBranch(); }
    /// None when no route is open.
    Path* GetNextShortestPath(bool bypass) const;
    int NextShortestIdx() const { return nextShortestIdx; }

    /// From its start to the end of the shortest route; infinite when none is open.
    float GetDistanceToEnd() const { return cachedDistToEnd; }
    /// From a waypoint to its own end; the first leg, which leads from the spawn point, isn't counted.
    float GetRemainingDistance(int startWP) const;
    float GetSqrRemainingDistance(int startWP) const;

    // ---------------------------------------------------------------- what blocks it
    bool IsBlocked() const;
    /// The way into this next path is cut.
    bool IsExitBlocked(const Path& next) const;
    /// An end can be reached from here, without entering any of these.
    bool HasValidDestination(std::span<const Path* const> ignore = {}) const;
    /// Creeps could get to an end without this path, and without these.
    bool HasAlternatePath(std::span<const Path* const> ignore = {}) const;

    void Describe(engine::Fields& f) override;

private:
    friend class PathRerouter;
    using Route = std::vector<const Path*>;

    void Prepare();
    void Measure();
    int IndexOfNext(const Path& next) const;
    /// Its own length, and the gap to a next path if there is one.
    float LengthTowards(const Path* next, bool bypass) const;
    int FindShortestNext(bool bypass) const;
    float CalculateDistToEnd() const;
    /// Each way from here to an end, this path first.
    void CollectRoutes(Route& sofar, std::vector<Route>& routes) const;
    bool ReachesEnd(std::vector<const Path*>& closed) const;
    bool HasOtherBranch(std::span<const Path* const> ignore, std::vector<const Path*>& visited) const;

    int index = -1;
    bool isPlayer = false;
    std::vector<WPSection> wpSecList;
    std::vector<glm::vec3> points;
    std::vector<engine::Ref<Path>> prevPath;
    int nextShortestIdx = 0, nextShortestIdxBypass = 0;
    float cachedDistToEnd = 0;
};

} // namespace TDCore
