#pragma once

#include "game/battle/units/unit/Unit.h"
#include "game/battle/waves/Path.h"
#include "game/battle/waves/creeps/SubPath.h"

namespace TDCore {

/// A unit that follows a path: from point to point, in a lane beside the line, on to the next path, and back when its
/// way is cut. Only the master moves it.
class WalkingUnit : public Unit {
    std::vector<glm::vec3> altPath;

public:
    enum class PathOffsetMode {
        None,
        Simple,      ///< Shifted the same way all along.
        AlignToPath, ///< Keeps its distance from the line, also around corners.
    };

    PathOffsetMode pathOffsetMode = PathOffsetMode::AlignToPath;
    float pathOffset = 0; ///< Its lane: how far left of the line.
    bool snapToDir = true;
    float rotateSpeed = 12;
    std::vector<engine::Ref<Path>> prevPathList; ///< Those that it has walked, the newest last.
    glm::vec3 lastTargetPos{0};                  ///< The point that it reached last.

    // From here on what every step reads.
    engine::Ref<Path> path;      ///< None once it has reached its end.
    int wpIdx = 0, subWpIdx = 0; ///< The section that it heads for, and the point in it.
    SubPath subPath;
    glm::vec3 targetPos{0}; ///< That point, shifted into its lane.
    glm::vec3 pathOffsetV{0};
    float speedMultiplier = 1, currentSpeed = 0;
    bool flying = false, reverse = false, faceTravelingDir = true;

    bool IsFlying() const override { return flying; }
    /// It crosses boards in a straight line, whatever stands there.
    bool EnableBypass() const;
    float GetSpeed() const { return SpeedByStats() * speedMultiplier; }
    float GetBaseSpeed() const { return Level().speed * speedMultiplier; }
    float GetPathDist() const final { return path ? path->GetDistanceToEnd() : 0; }
    int GetWPIdx() const override { return wpIdx; }
    int GetSubWPIdx() const override { return subWpIdx; }
    glm::vec3 GetTargetPos() const override { return targetPos; }
    float GetDistToEnd() const override;
    Progress GetProgress() const override {
        const glm::vec3 way = targetPos - GetPos();
        return {GetPathDist(), wpIdx, subWpIdx, glm::dot(way, way)};
    }
    /// Degrees: 0 along z, 90 along x.
    float GetMoveAngle() const;

    /// Puts it on the first point of a path, in a lane of its own.
    void StartOn(Path& start);
    /// Lets it go on from where it stands, on the way that another one walks.
    void Follow(const WalkingUnit& leader);
    /// Puts it back on the first point of its path.
    void ReturnToStart();
    /// Asks the path again for the points of its section.
    void RefreshSubPath();

    // When towers change the way across a board.
    void SetAlternatePath(std::vector<glm::vec3> points) { altPath = std::move(points); }
    void ForceAltPath();
    void Reverse();

    void Describe(engine::Fields& f) override;

protected:
    void Move(float seconds);
    void TurnToTarget(float seconds);
    /// It has reached the last point of its route.
    virtual void ReachDestination() = 0;
    /// Begins the next lap of a path that loops.
    void BeginLap();

private:
    void ChooseLane();
    void ResetPathOffset();
    glm::vec3 GetPathOffset() const;
    /// Where it will go after the point that it heads for; none where the way just ends.
    std::optional<glm::vec3> PointAfterNext() const;
    void PlaceAtStart();
    void ReachPoint();
    void MoveReverseReachWaypoint();
    void ClearReverse();
};

} // namespace TDCore
