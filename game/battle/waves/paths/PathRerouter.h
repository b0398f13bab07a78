#pragma once

#include <span>

namespace TDCore {

class BuildPlatform;
class Path;

/// Changes paths that lead across a board when towers block them. Paths without a board can't be blocked.
class PathRerouter {
public:
    /// Called in each step. Where towers were built or removed, creeps take new ways or turn back.
    static void FollowTowers();
    /// Returns whether creeps could still reach the end with a tower on this node.
    static bool CheckForNode(const BuildPlatform& platform, int node);

private:
    static void Redirect(const Path& path, int section);
    /// Called if a tower on `node` would block this section. Returns whether creeps could go another way.
    static bool CheckForNodeAlt(const Path& path, int section, int node, std::span<const Path* const> cut);
};

} // namespace TDCore
