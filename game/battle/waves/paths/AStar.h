#pragma once

#include "game/core/singletons/SceneSingleton.h"

#include <vector>

namespace TDCore {

class BuildPlatform;

/// Finds the way across a board, around its towers. A scene can add this component to turn on options.
class AStar : public SceneSingleton<AStar> {
public:
    enum class Smoothing {
        None,
        Diagonal, ///< Cuts corners, unless there are towers beside them.
        Free,     ///< Uses straight lines wherever there is room.
    };

    bool flyingBypass = false; ///< If true, flyers cross boards in a straight line.
    bool diagonalNeighbour = false;
    Smoothing pSmoothing = Smoothing::None;

    static bool EnableFlyingBypass() { return Available() && Instance()->flyingBypass; }
    static bool EnableDiagonal() { return Available() && Instance()->diagonalNeighbour; }
    static Smoothing GetSmoothing() { return Available() ? Instance()->pSmoothing : Smoothing::None; }

    /// Returns the points from one node to another, or none if there is no way. The way never enters `blockNode`.
    static std::vector<glm::vec3> Search(const BuildPlatform& platform, int start, int end, int blockNode = -1,
                                         bool smooth = true);
    /// Returns the nearest node without an obstacle, or -1 if there is none.
    static int GetNearestWalkableNode(const BuildPlatform& platform, const glm::vec3& point);

    void Describe(engine::Fields& f) override;

private:
};

} // namespace TDCore
