/*
 * Walks a unit along its path on the master, one point at a time, and keeps it in a lane beside
 * the line. Each step aims at the current point plus the lane offset. Reaching that point advances
 * the indices through section, path and next path, or backwards while the unit retreats, and then
 * works out the lane for the new point. The indices, the copied points and the path must match, so
 * code that swaps the points also has to set the point index.
 */
#include "game/battle/waves/creeps/WalkingUnit.h"

#include "engine/core/Log.h"
#include "game/battle/board/TowerManager.h"
#include "game/battle/fight/MatchRandom.h"
#include "game/battle/waves/paths/AStar.h"
#include "game/multiplayer/RemoteCalls.h"

#include <algorithm>

namespace TDCore {
namespace {

constexpr float closeEnough = 0.05f;
// A lane around a right angle meets the corner at √2 times its distance from the line, hence
// 0.4142 more.
constexpr float widerAtRightAngle = 0.4142f;

glm::vec3 Flat(const glm::vec3& way) { return {way.x, 0, way.z}; }
glm::vec3 Direction(const glm::vec3& way) {
    const float length = glm::length(way);
    return length < 1e-5f ? glm::vec3(0) : way / length;
}
float DegreesBetween(const glm::vec3& a, const glm::vec3& b) {
    const float lengths = glm::length(a) * glm::length(b);
    // Rounding can push the quotient just past 1, where `acos` would give NaN. A vector without
    // length counts as no turn.
    return lengths < 1e-15f ? 0 : glm::degrees(std::acos(std::clamp(glm::dot(a, b) / lengths, -1.0f, 1.0f)));
}
std::optional<glm::vec3> FirstOf(const std::vector<glm::vec3>& points) {
    return points.empty() ? std::nullopt : std::optional(points.front());
}

} // namespace

bool WalkingUnit::EnableBypass() const { return flying && AStar::EnableFlyingBypass(); }

float WalkingUnit::GetDistToEnd() const { return path ? GetDistToTargetPos() + path->GetRemainingDistance(wpIdx) : 0; }

float WalkingUnit::GetMoveAngle() const {
    const glm::vec3 way = targetPos - lastTargetPos;
    const float degrees = glm::degrees(std::atan2(way.x, way.z));
    // `atan2` gives -180 to 180, so walking along -x yields -90 and becomes 270.
    return degrees < 0 ? degrees + 360 : degrees;
}

// ---------------------------------------------------------------- starting on a path

void WalkingUnit::StartOn(Path& start) {
    path = &start;
    wpIdx = subWpIdx = 0;
    reverse = false;
    prevPathList.clear();
    // The points must be loaded before the lane is chosen, and the lane before the unit is placed,
    // because each step uses the result of the one before.
    subPath = start.GetWP(0, EnableBypass());
    ChooseLane();
    PlaceAtStart();
    lastTargetPos = targetPos = GetPos();
}

void WalkingUnit::Follow(const WalkingUnit& leader) {
    path = leader.path;
    // The leader may hold -1 just after `BeginLap`, which can't be used as a section here.
    wpIdx = std::max(leader.wpIdx, 0);
    subWpIdx = std::max(leader.subWpIdx, 0);
    reverse = leader.reverse;
    prevPathList = leader.prevPathList;
    subPath = leader.subPath;
    ChooseLane();
    lastTargetPos = GetPos();
    // This is still in the leader's lane. The next `Move` on the master replaces it with the point
    // in the unit's own lane.
    targetPos = leader.targetPos;
}

void WalkingUnit::ChooseLane() {
    const auto draw = [&] { return MatchRandom::Get().Range(-path->dynamicOffset, path->dynamicOffset); };
    speedMultiplier = 1;
    currentSpeed = pathOffset = 0;
    pathOffsetV = glm::vec3(0);
    altPath.clear();
    if (pathOffsetMode == PathOffsetMode::Simple) {
        pathOffsetV.x = draw();
        pathOffsetV.z = draw();
    } else if (pathOffsetMode == PathOffsetMode::AlignToPath && subWpIdx < std::ssize(subPath)) {
        pathOffset = draw();
        // With the point itself as the last one, the way in has no length, so only the way out
        // sets the direction of the lane.
        lastTargetPos = subPath[subWpIdx];
        ResetPathOffset();
    }
}

void WalkingUnit::PlaceAtStart() {
    Transform().SetPosition(path->GetSpawnPoint() + pathOffsetV);
    if (!faceTravelingDir || path->GetWPCount() < 2) return;
    Transform().LookAt(path->GetWpSec(1).GetEntryPoint() + pathOffsetV);
}

void WalkingUnit::ReturnToStart() {
    PlaceAtStart();
    wpIdx = subWpIdx = 0;
    RefreshSubPath();
    lastTargetPos = targetPos = GetPos();
}

void WalkingUnit::BeginLap() {
    wpIdx = -1; // becomes 0 at the end of `subPath`
    subWpIdx = 0;
    if (!path->warpToStart) return;
    ResetPathOffset();
    PlaceAtStart();
    subPath = path->GetWP(0, EnableBypass());
}

void WalkingUnit::RefreshSubPath() {
    if (!path) return;
    // If the path has no points for the section, the unit keeps its old ones, since `Move` stands
    // still on an empty list.
    if (const auto& points = path->GetWP(wpIdx, EnableBypass()); !points.empty()) subPath = points;
}

// ---------------------------------------------------------------- walking

void WalkingUnit::Move(float seconds) {
    if (!path) return;
    // A retreat ends as soon as the path has a valid destination again.
    if (reverse && !EnableBypass() && path->hasValidDestination) ClearReverse();
    if (!RemoteCalls::IsMaster() || subPath.empty()) return;
    // A newly read section can be shorter than the old one. With 2 points and index 3, the index
    // becomes 1 and this step is skipped.
    if (subWpIdx >= std::ssize(subPath)) {
        engine::Log::Warning("subWpIdx exceed subpath length?");
        subWpIdx = static_cast<int>(subPath.size()) - 1;
        return;
    }

    targetPos = subPath[subWpIdx] + pathOffsetV;
    const glm::vec3 from = GetPos(), way = targetPos - from;
    const float distance = glm::length(way);
    if (distance < closeEnough) return ReachPoint();
    currentSpeed = GetSpeed();
    // The step is capped at the distance left: at speed 4 for 0.1 s with 0.3 to go, the unit moves
    // 0.3 and not 0.4. The next call then finds the point reached.
    Transform().SetPosition(from + way * (std::min(currentSpeed * seconds, distance) / distance));
}

void WalkingUnit::ReachPoint() {
    // Kept without the lane offset, because `GetPathOffset` measures directions along the line
    // itself.
    lastTargetPos = subPath[subWpIdx];
    if (reverse) {
        MoveReverseReachWaypoint();
    } else if (subWpIdx + 1 < std::ssize(subPath)) {
        ++subWpIdx;
    } else {
        if (wpIdx + 1 < path->GetWPCount()) {
            ++wpIdx;
        } else if (path->IsEnd()) {
            // The indices are reset before the call, so that values set by `BeginLap` inside it
            // survive. Returning at once also avoids using a path that the call may have cleared.
            wpIdx = subWpIdx = 0;
            return ReachDestination();
        } else {
            Path* next = path->GetNextShortestPath(EnableBypass());
            // Nothing has changed yet, so the next step reaches the same point and asks again.
            if (next == nullptr) return; // the creep waits until a way opens
            prevPathList.push_back(std::exchange(path, next));
            wpIdx = 0;
        }
        subWpIdx = 0;
        RefreshSubPath();
        targetPos = subPath.front() + pathOffsetV;
    }
    ResetPathOffset();
}

void WalkingUnit::TurnToTarget(float seconds) {
    if (!RemoteCalls::IsMaster()) return;
    const glm::vec3 way = targetPos - GetPos();
    // So close to the target there is no usable direction, so the unit keeps its rotation.
    if (glm::dot(way, way) < 1e-10f) return;
    const glm::quat wanted = engine::Transform::Looking(way);
    Transform().SetRotation(snapToDir ? wanted : Towards(Transform().Rotation(), wanted, rotateSpeed * seconds));
}

// ---------------------------------------------------------------- lanes

void WalkingUnit::ResetPathOffset() {
    if (pathOffsetMode == PathOffsetMode::AlignToPath && subWpIdx < std::ssize(subPath)) pathOffsetV = GetPathOffset();
}

std::optional<glm::vec3> WalkingUnit::PointAfterNext() const {
    const bool bypass = EnableBypass();
    if (reverse) {
        if (subWpIdx > 0) return subPath[subWpIdx - 1];
        if (wpIdx > 0) return FirstOf(path->GetWP(wpIdx - 1, bypass));
        if (prevPathList.empty() || !prevPathList.back()) return std::nullopt;
        const auto& points = prevPathList.back()->GetWP(prevPathList.back()->GetWPCount() - 1, bypass);
        return points.empty() ? std::nullopt : std::optional(points.back());
    }
    if (subWpIdx + 1 < std::ssize(subPath)) return subPath[subWpIdx + 1];
    if (wpIdx + 1 < path->GetWPCount()) return FirstOf(path->GetWP(wpIdx + 1, bypass));
    if (path->IsEnd()) return path->loop ? FirstOf(path->GetWP(0, bypass)) : std::nullopt;
    const Path* next = path->GetNextShortestPath(bypass);
    return next != nullptr ? FirstOf(next->GetWP(1, bypass)) : std::nullopt;
}

// Shifts the point to the left of the line, at right angles to the mean of the ways in and out.
// Turning from +z to +x with a `pathOffset` of 0.2, the width is 0.283 and the result (-0.2, 0,
// 0.2), which is 0.2 from both lines. If the way out leads straight back, the directions cancel
// and the offset is 0.
glm::vec3 WalkingUnit::GetPathOffset() const {
    const glm::vec3 point = subPath[subWpIdx], in = Flat(point - lastTargetPos);
    // Without a further point, the unit is taken to go straight on.
    const glm::vec3 out = Flat(PointAfterNext().value_or(point + Direction(in)) - point);
    const glm::vec3 along = Direction(Direction(in) + Direction(out));
    const float width = pathOffset * (1 + std::min(DegreesBetween(in, out) / 90, 1.0f) * widerAtRightAngle);
    return {-along.z * width, 0, along.x * width};
}

// ---------------------------------------------------------------- when ways change

void WalkingUnit::ForceAltPath() {
    if (!path || wpIdx < 0 || EnableBypass() || !path->GetWpSec(wpIdx).IsPlatform()) return;
    if (altPath.empty()) altPath = path->GetWpSec(wpIdx).GetPathForUnit(*this, !reverse);
    if (altPath.empty()) return;
    // The exchange empties `altPath`, so a way that was set in advance is used once.
    subPath = std::exchange(altPath, {});
    // A unit already past the early points starts at the second new point if that is within one
    // grid cell, instead of turning back to the first.
    const bool skipsFirst =
        subWpIdx > 1 && subPath.size() > 1 && glm::distance(GetPos(), subPath[1]) <= TowerManager::gridSize;
    subWpIdx = skipsFirst ? 1 : 0;
}

void WalkingUnit::Reverse() {
    if (subWpIdx >= std::ssize(subPath)) return;
    reverse = true;
    lastTargetPos = subPath[subWpIdx];
    // Left and right swap when the unit turns around, so the opposite sign keeps it on the same
    // side of the road.
    pathOffset = -pathOffset;
    MoveReverseReachWaypoint();
}

void WalkingUnit::MoveReverseReachWaypoint() {
    if (subWpIdx > 0) {
        --subWpIdx;
        return;
    }
    if (wpIdx > 0) {
        --wpIdx;
        RefreshSubPath();
    } else if (!prevPathList.empty() && prevPathList.back()) {
        path = prevPathList.back();
        prevPathList.pop_back();
        wpIdx = path->GetWPCount() - 1;
        RefreshSubPath();
        if (path->HasBranchingPlatformEnd()) {
            // The way is asked for in the backward direction and then flipped, because a retreat
            // reads the points from last to first.
            std::vector<glm::vec3> points = path->GetWpSec(wpIdx).GetPathForUnit(*this, false);
            std::ranges::reverse(points);
            subPath = points;
        }
    } else {
        return; // the creep waits at the very beginning until a way opens
    }
    subWpIdx = std::max(static_cast<int>(subPath.size()) - 1, 0);
}

void WalkingUnit::ClearReverse() {
    reverse = false;
    // On a branch the unit gets a new way from the path. Elsewhere it first finishes walking to
    // the point it was retreating to, then goes forward from there.
    if (wpIdx >= 0 && path->GetWpSec(wpIdx).IsBranch()) {
        subPath = path->GetWpSec(wpIdx).GetPathForUnit(*this, true);
        subWpIdx = 0;
    }
    ResetPathOffset();
}

void WalkingUnit::Describe(engine::Fields& f) {
    Unit::Describe(f);
    f("flying", flying)("pathOffsetMode", pathOffsetMode);
    f("faceTravelingDir", faceTravelingDir)("snapToDir", snapToDir)("rotateSpeed", rotateSpeed);
}

} // namespace TDCore
