#pragma once

#include <span>

namespace TDCore {

class BuildPlatform;
class Path;

/// What towers do to paths that lead across a board. A board that is no waypoint never changes a path.
class PathRerouter {
public:
    /// In each step: where towers have come or gone, creeps take new ways, or turn back.
    static void FollowTowers();
    /// A tower on this node leaves every creep a way to the end.
    static bool CheckForNode(const BuildPlatform& platform, int node);

private:
    static void Redirect(const Path& path, int section);
    /// The tower would cut this section: can creeps go another way, also those that are on the path already?
    static bool CheckForNodeAlt(const Path& path, int section, int node, std::span<const Path* const> cut);
};

} // namespace TDCore
