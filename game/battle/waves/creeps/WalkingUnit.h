#pragma once

#include "game/battle/units/unit/Unit.h"
#include "game/battle/waves/Path.h"
#include "game/battle/waves/creeps/SubPath.h"

namespace TDCore {

/// A unit that follows a path: from point to point, in a lane beside the line, on to the next path, and back if the way
/// is blocked. Only the master decides this. On a guest, `PhotonUnitController` moves the unit.
class WalkingUnit : public Unit {
    std::vector<glm::vec3> altPath;

public:
    enum class PathOffsetMode {
        None,
        Simple,      ///< Shifts the whole path by the same offset.
        AlignToPath, ///< Keeps the same distance from the line, even around corners.
    };

    PathOffsetMode pathOffsetMode = PathOffsetMode::AlignToPath;
    float pathOffset = 0; ///< How far left of the line the unit walks.
    bool snapToDir = true;
    float rotateSpeed = 12;
    std::vector<engine::Ref<Path>> prevPathList; ///< The paths that the unit has left, the latest one last.
    glm::vec3 lastTargetPos{0};                  ///< The point that the unit reached last.

    // The fields that every step reads begin here.
    engine::Ref<Path> path;      ///< Null once the creep has reached its exit.
    int wpIdx = 0, subWpIdx = 0; ///< The section that the unit is walking to, and the point in it.
    SubPath subPath;
    glm::vec3 targetPos{0}; ///< The point that the unit is walking to, shifted into its lane.
    glm::vec3 pathOffsetV{0};
    float speedMultiplier = 1, currentSpeed = 0;
    bool flying = false, reverse = false, faceTravelingDir = true;

    bool IsFlying() const override { return flying; }
    /// Returns whether the unit crosses boards in a straight line, over all towers.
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
    /// Returns the walking direction in degrees: 0 along z, 90 along x.
    float GetMoveAngle() const;

    /// Puts the unit on the first point of a path.
    void StartOn(Path& start);
    /// Makes the unit continue from where it is, on the same way as `leader`.
    void Follow(const WalkingUnit& leader);
    /// Puts the unit back on the first point of its path.
    void ReturnToStart();
    /// Reads the points of the unit's current section from the path again.
    void RefreshSubPath();

    // Call these when towers have changed the way across a board.
    void SetAlternatePath(std::vector<glm::vec3> points) { altPath = std::move(points); }
    void ForceAltPath();
    void Reverse();

    void Describe(engine::Fields& f) override;

protected:
    void Move(float seconds);
    void TurnToTarget(float seconds);
    /// Called when the unit has reached the last point of its route.
    virtual void ReachDestination() = 0;
    /// Begins the next lap of a path that loops.
    void BeginLap();

private:
    void ChooseLane();
    void ResetPathOffset();
    glm::vec3 GetPathOffset() const;
    /// Returns the point after the one that the unit is walking to, or nothing if that is the last one.
    std::optional<glm::vec3> PointAfterNext() const;
    void PlaceAtStart();
    void ReachPoint();
    void MoveReverseReachWaypoint();
    void ClearReverse();
};

} // namespace TDCore
