/*
 * Turns the corners of a path into points one step apart, measured along the legs, and later picks
 * one of them within a window around the thrower. The same thrower, shift and number give the same
 * point. The waypoints are held by reference, so the caller's vector must outlive the object.
 */
#include "game/battle/units/traps/PathSteps.h"

#include "game/battle/units/stats/Rounding.h"

#include <algorithm>
#include <glm/geometric.hpp>

namespace TDCore {
namespace {

// These keep thrown traps away from both ends of the path.
constexpr int stepsAtStart = 3, stepsAtEnd = 4;

int Nearest(const std::vector<glm::vec3>& points, const glm::vec3& to) {
    const auto nearer = [&](const glm::vec3& a, const glm::vec3& b) {
        return glm::distance(a, to) < glm::distance(b, to);
    };
    return static_cast<int>(std::ranges::min_element(points, nearer) - points.begin());
}

} // namespace

PathSteps::PathSteps(const std::vector<glm::vec3>& waypoints, float stepLength) : waypoints(waypoints) {
    if (waypoints.empty()) return;
    // With a length of 0 the loop below would add the same point forever.
    stepLength = std::max(stepLength, 0.01f);
    glm::vec3 at = waypoints.front();
    points.push_back(at);
    for (std::size_t next = 1; next < waypoints.size();) {
        const float left = glm::distance(at, waypoints[next]);
        if (left >= stepLength) {
            at = left == stepLength ? waypoints[next] : at + (waypoints[next] - at) * (stepLength / left);
        } else { // the rest of the step lies on the next leg
            // With steps of 0.5 and 0.2 left on this leg, the next point lies 0.3 along the
            // following leg. If that leg is no longer than 0.3, the point is its end. A remainder
            // after the last corner gets no point.
            const glm::vec3& corner = waypoints[next];
            if (++next >= waypoints.size()) break;
            const float leg = glm::distance(corner, waypoints[next]), rest = stepLength - left;
            at = leg <= rest ? waypoints[next] : corner + (waypoints[next] - corner) * (rest / leg);
        }
        points.push_back(at);
    }
}

std::optional<glm::vec3> PathSteps::Choose(const glm::vec3& thrower, int shift, int number) const {
    if (points.empty()) return {};
    const int nearest = Nearest(points, thrower), waypoint = Nearest(waypoints, thrower);
    const int count = static_cast<int>(points.size());
    // Of five waypoints, 0 and 1 are in the first half. The middle one is not.
    const bool inFirstHalf = waypoint < static_cast<int>(waypoints.size()) - 1 - waypoint;
    const auto most = static_cast<float>(shift);
    // The window reaches further towards the middle of the waypoints' list only in the second
    // half's forward and the first half's backward direction is 1.5 times the shift.
    const float forward =
        std::min(std::max((inFirstHalf ? 1 : 1.5f) * most, 0.0f), static_cast<float>(count - nearest - stepsAtEnd));
    const float back = std::clamp(-(inFirstHalf ? 1.5f : 1) * most, -static_cast<float>(nearest), 0.0f);
    const float width = forward - back;
    // With shift 2 in the first half and enough points on both sides, the window runs from -3 to
    // 2, so its width is 5. Number 74 leaves 4, which gives the offset 1. A width of 0 has no
    // remainder.
    const float moved = width != 0 ? std::fmod(static_cast<float>(number), width) : 0;
    const int offset = Rounding::HalfToEvenInt(Rounding::HalfToEven(moved) + back);
    // A path can be too short to leave out both ends. Then at least choose a point that exists.
    const int chosen = std::clamp(std::max(nearest + offset, stepsAtStart), 0, std::max(count - stepsAtEnd, 0));
    return points[static_cast<std::size_t>(chosen)];
}

} // namespace TDCore
