#pragma once

#include "engine/scene/Component.h"
#include "game/battle/waves/paths/WPSection.h"

#include <span>
#include <vector>

namespace TDCore {

/// A chain of waypoints that creeps follow. The player's path is called "Path_Player", the other side's
/// "Path_Opponent". A path can lead to several next paths; creeps then take the shortest open route.
class Path : public engine::Component {
public:
    static constexpr std::string_view playerName = "Path_Player", opponentName = "Path_Opponent";

    std::vector<engine::Ref<engine::SceneObject>> waypointTList; ///< If empty, the object's children in their order.
    std::vector<engine::Ref<Path>> nextPath;
    float dynamicOffset = 0;  ///< The largest random offset of a creep from the line, in units.
    bool loop = false;        ///< If true, creeps that reach the end start another lap.
    bool warpToStart = false; ///< If true, creeps jump back to the start for each new lap.

    // ---------------------------------------------------------------- all paths of a match
    /// Sets up these paths and the routes through them.
    static void Init(const std::vector<Path*>& paths);
    /// Returns nullptr outside a match.
    static Path* OfSide(bool isPlayer);
    /// Returns the first path of each route.
    static std::vector<Path*> GetAllStartingPath();
    /// Returns the path with this index, or nullptr. A path's index is the same on both devices, but its name isn't.
    static Path* At(int index);
    int Index() const { return index; }
    /// Call this after towers have blocked or opened a way. Finds the open routes, the shortest ones and their lengths.
    static void UpdateDistToEndOnAllPath();

    // ---------------------------------------------------------------- points
    bool IsPlayer() const { return isPlayer; }
    int GetWPCount() const { return static_cast<int>(wpSecList.size()); }
    const WPSection& GetWpSec(int section) const { return wpSecList.at(section); }
    /// Returns the points of a section, or none if the path has no such section.
    const std::vector<glm::vec3>& GetWP(int section, bool bypass) const;
    glm::vec3 GetSpawnPoint() const { return GetWpSec(0).GetEntryPoint(); }
    const std::vector<glm::vec3>& GetAllWaypointList() const { return points; }

    // ---------------------------------------------------------------- next paths
    bool hasValidDestination = true;
    bool IsStart() const { return prevPath.empty(); }
    bool IsEnd() const { return loop || nextPath.empty(); }
    bool HasBranchingPlatformEnd() const { return !wpSecList.empty() && wpSecList.back().IsBranch(); }
    /// Returns nullptr if there is no next path, or if there are several but none leads to an end.
    Path* GetNextShortestPath(bool bypass) const;
    int NextShortestIdx() const { return nextShortestIdx; }

    /// Returns the length of the shortest route from the start of this path, or infinity if none is open.
    float GetDistanceToEnd() const { return cachedDistToEnd; }
    /// These return the sum of the distances between the waypoints from `startWP` to the end of this path, or the sum
    /// of their squares. The distance from the spawn point to the next waypoint is never included.
    float GetRemainingDistance(int startWP) const;
    float GetSqrRemainingDistance(int startWP) const;

    // ---------------------------------------------------------------- blocked ways
    bool IsBlocked() const;
    /// Returns whether the way into this next path is blocked.
    bool IsExitBlocked(const Path& next) const;
    /// Returns whether creeps can reach an end from here without entering any path in `ignore`.
    bool HasValidDestination(std::span<const Path* const> ignore = {}) const;
    /// Returns whether another branch leads creeps to an end without entering any path in `ignore`. Include this path
    /// in `ignore`, or the branch may lead back into it.
    bool HasAlternatePath(std::span<const Path* const> ignore = {}) const;

    void Describe(engine::Fields& f) override;

private:
    friend class PathRerouter;
    using Route = std::vector<const Path*>;

    void Prepare();
    void Measure();
    int IndexOfNext(const Path& next) const;
    /// Returns this path's length, plus the distance from its end to the start of `next` if that isn't null.
    float LengthTowards(const Path* next, bool bypass) const;
    int FindShortestNext(bool bypass) const;
    float CalculateDistToEnd() const;
    /// Collects all routes from here to an end. Each begins with `sofar` and this path.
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
