/*
 * Tests spheres and rotated boxes against each other and against rays. Each shape has a centre and
 * a radius, which for a box must enclose its corners, so that a cheap sphere test can rule out
 * most of the work first. Only then are the box's axes and half sizes used.
 */
#include "engine/collision/Shape.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <glm/common.hpp>
#include <glm/geometric.hpp>
#include <limits>

namespace engine {
namespace {

// The axis needn't have length 1, since both sides of the comparison grow with it. If two edges
// are parallel, their cross product is 0, and 0 > 0 finds no gap. Boxes that just touch aren't
// apart.
bool AreBoxesApart(const Shape& a, const Shape& b, const glm::vec3& axis) {
    const auto reach = [&axis](const Shape& box) {
        float sum = 0;
        for (int i = 0; i < 3; ++i) sum += std::abs(glm::dot(box.axes[i], axis)) * box.half[i];
        return sum;
    };
    return std::abs(glm::dot(b.center - a.center, axis)) > reach(a) + reach(b);
}

/// Two boxes overlap unless there is a gap between them along one of fifteen directions.
bool DoBoxesOverlap(const Shape& a, const Shape& b) {
    for (const glm::vec3& mine : a.axes) {
        if (AreBoxesApart(a, b, mine)) return false;
        for (const glm::vec3& other : b.axes)
            if (AreBoxesApart(a, b, glm::cross(mine, other))) return false;
    }
    return std::none_of(b.axes, b.axes + 3, [&](const glm::vec3& axis) { return AreBoxesApart(a, b, axis); });
}

} // namespace

glm::vec3 Shape::Nearest(const glm::vec3& point) const {
    const glm::vec3 way = point - center;
    if (!isBox) {
        const float distance = glm::length(way);
        // A point at the centre has distance 0 and is returned here, before the division.
        return distance <= radius ? point : center + way * (radius / distance);
    }
    glm::vec3 nearest = center;
    // The offset is limited along each axis: with a half size of 1, a point 3 away along an axis
    // gives 1, while a point inside stays where it is.
    for (int i = 0; i < 3; ++i) nearest += axes[i] * std::clamp(glm::dot(way, axes[i]), -half[i], half[i]);
    return nearest;
}

bool Shape::Overlaps(const Shape& other) const {
    if (glm::distance(center, other.center) > radius + other.radius) return false;
    if (isBox && other.isBox) return DoBoxesOverlap(*this, other);
    // For two spheres, the test of the radii above is already exact.
    if (!isBox && !other.isBox) return true;
    const Shape &box = isBox ? *this : other, &ball = isBox ? other : *this;
    return glm::distance(box.Nearest(ball.center), ball.center) <= ball.radius;
}

std::optional<float> Shape::Distance(const Ray& ray) const {
    const glm::vec3 way = center - ray.origin;
    const float closest = glm::dot(way, ray.direction);
    const float missed = glm::dot(way, way) - closest * closest; // squared distance from the centre to the ray
    if (missed > radius * radius) return std::nullopt;
    // For a sphere of radius 1 that lies 5 straight ahead, `closest` is 5, `missed` is 0 and the
    // ray enters at 4. Rounding can make `missed` slightly negative, hence the `max`.
    float enter = closest - std::sqrt(radius * radius - std::max(missed, 0.0f));
    if (isBox) {
        enter = -std::numeric_limits<float>::infinity();
        float leave = std::numeric_limits<float>::infinity();
        for (int i = 0; i < 3; ++i) {
            const float offset = glm::dot(way, axes[i]), speed = glm::dot(ray.direction, axes[i]);
            // A ray parallel to these two faces never crosses them, so it can only hit if it
            // starts between them.
            if (std::abs(speed) < 1e-7f) {
                if (std::abs(offset) > half[i]) return std::nullopt;
                continue;
            }
            const float a = (offset - half[i]) / speed, b = (offset + half[i]) / speed;
            // The ray is inside the box while it is between all three pairs of faces, so the
            // latest entry and the earliest exit count. The order of `a` and `b` depends on the
            // sign of `speed`.
            enter = std::max(enter, std::min(a, b));
            leave = std::min(leave, std::max(a, b));
        }
        if (enter > leave) return std::nullopt;
    }
    // A ray that starts inside the shape, or has already passed it, has a negative entry and
    // reports no hit.
    return enter >= 0 ? std::optional(enter) : std::nullopt;
}

} // namespace engine
