#pragma once

#include "game/core/singletons/SceneSingleton.h"

#include <vector>

namespace TDCore {

class BuildPlatform;

/// Finds the way across a board, around its towers. A scene may have one, for its options; without, all are off.
class AStar : public SceneSingleton<AStar> {
public:
    enum class Smoothing {
        None,
        Diagonal, ///< Corners are cut where nothing stands beside them.
        Free,     ///< Straight lines wherever there is room.
    };

    bool flyingBypass = false; ///< Flyers cross boards in a straight line.
    bool diagonalNeighbour = false;
    Smoothing pSmoothing = Smoothing::None;

    static bool EnableFlyingBypass() { return Available() && Instance()->flyingBypass; }
    static bool EnableDiagonal() { return Available() && Instance()->diagonalNeighbour; }
    static Smoothing GetSmoothing() { return Available() ? Instance()->pSmoothing : Smoothing::None; }

    /// The places from one node to another, as if `blockNode` were taken too. Empty when there is no way.
    static std::vector<glm::vec3> Search(const BuildPlatform& platform, int start, int end, int blockNode = -1,
                                         bool smooth = true);
    /// The nearest node on which no obstacle stands; -1 when there is none.
    static int GetNearestWalkableNode(const BuildPlatform& platform, const glm::vec3& point);

    void Describe(engine::Fields& f) override;

private:
};

} // namespace TDCore
