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
    /// If the waypoint is a board, the way leads across it: from the node nearest to one place to those nearest to the
    /// others. A branch has one exit for each next path.
    void CrossPlatform(const glm::vec3& from, std::span<const glm::vec3> to, bool isBranch);

    const BuildPlatform* Platform() const { return platform; }
    bool IsPlatform() const { return platform != nullptr; }
    bool IsBranch() const { return branch; }
    /// No way leads through it.
    bool IsBlocked() const;

    /// Empty where the way to that exit is cut.
    const Places& GetWaypointList(int exit, bool bypass) const { return bypass ? wpListBypass : ExitAt(exit).way; }
    glm::vec3 GetEntryPoint() const { return wpListBypass.front(); }
    glm::vec3 GetExitPoint(int exit) const { return ExitAt(exit).point; }
    float Length(int exit) const;

    // ---------------------------------------------------------------- only for boards
    /// Finds new ways if a tower has gone, or has come to stand in one of them. False when they stay as they are.
    bool FollowTowers();
    /// From where a creep is to the exit, or back to the entry. Empty when there is none.
    Places GetPathForUnit(const WalkingUnit& creep, bool forward, int blockNode = -1) const;
    /// A creep in it could leave at either end.
    bool HasExitPath(const WalkingUnit& creep, int blockNode) const;
    /// It would still lead somewhere with a tower on this node.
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
    const BuildPlatform* platform = nullptr; ///< Boards and paths stand as long as their scene does.
    bool branch = false;
    int entryNodeID = -1;
    std::vector<Exit> exits;
    Places wpListBypass;          ///< The entry, and on a board the nearest exit.
    std::vector<bool> wasBlocked; ///< Each node, when the section last looked.
};

} // namespace TDCore
