#pragma once

#include "engine/scene/SceneObject.h"

#include <span>
#include <vector>

namespace TDCore {

class BuildPlatform;
class Path;
class WalkingUnit;

/// One waypoint of a path: a point, or a board across which creeps find their way between the towers.
class WPSection {
public:
    using Places = std::vector<glm::vec3>;

    WPSection(const Path& parentPath, engine::SceneObject& waypoint);
    /// If the waypoint is a board, finds the ways across it: from the node nearest to `from` to the nodes nearest to
    /// `to`. A branch has one exit for each next path.
    void CrossPlatform(const glm::vec3& from, std::span<const glm::vec3> to, bool isBranch);

    const BuildPlatform* Platform() const { return platform; }
    bool IsPlatform() const { return platform != nullptr; }
    bool IsBranch() const { return branch; }
    /// Returns whether there is no way through the section.
    bool IsBlocked() const;

    /// Returns the way to an exit, or no points if it is blocked. With `bypass`, returns the straight line for flyers.
    const Places& GetWaypointList(int exit, bool bypass) const { return bypass ? wpListBypass : ExitAt(exit).way; }
    glm::vec3 GetEntryPoint() const { return wpListBypass.front(); }
    glm::vec3 GetExitPoint(int exit) const { return ExitAt(exit).point; }
    float Length(int exit) const;

    // ---------------------------------------------------------------- only for boards
    /// If a tower was removed, or was built where a way leads, finds new ways and returns true.
    bool FollowTowers();
    /// Returns the way from a creep's position to the exit, or back to the entry. Returns nothing if there is no way.
    Places GetPathForUnit(const WalkingUnit& creep, bool forward, int blockNode = -1) const;
    /// Returns whether a creep in this section could still leave it with a tower on `blockNode`. Always returns true
    /// for a branch.
    bool HasExitPath(const WalkingUnit& creep, int blockNode) const;
    /// Returns whether the section would still have a way through with a tower on this node.
    bool CheckForNode(int node) const;

private:
    struct Exit {
        glm::vec3 point;
        Places way;
        int nodeID = -1;
    };
    const Exit& ExitAt(int exit) const { return exits.at(branch ? std::max(exit, 0) : 0); }
    void FindWays();
    bool IsInTheWay(const glm::vec3& tower) const;
    int GetUnitNearestNodeID(const WalkingUnit& creep) const;

    const Path* parentPath;
    engine::SceneObject* waypoint;
    const BuildPlatform* platform = nullptr; ///< Boards and paths exist as long as their scene does.
    bool branch = false;
    int entryNodeID = -1;
    std::vector<Exit> exits;
    /// The straight line for flyers: the entry and, if the waypoint is a board, the nearest exit.
    Places wpListBypass;
    std::vector<bool> wasBlocked; ///< Whether each node was blocked at the last `FollowTowers`.
};

} // namespace TDCore
