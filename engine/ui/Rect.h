#pragma once

#include <glm/common.hpp>
#include <glm/vec2.hpp>

namespace engine {

/// A rectangle parallel to the axes, with y pointing up.
struct Rect {
    glm::vec2 min{0}, max{0};

    glm::vec2 Size() const { return max - min; }
    glm::vec2 Center() const { return (min + max) * 0.5f; }
    /// Returns a point inside the rectangle: (0, 0) is the lower left corner, (1, 1) the upper right one.
    glm::vec2 At(glm::vec2 share) const { return min + (max - min) * share; }
    bool Contains(glm::vec2 point) const {
        return point.x >= min.x && point.x <= max.x && point.y >= min.y && point.y <= max.y;
    }
    bool Overlaps(const Rect& other) const {
        return min.x < other.max.x && other.min.x < max.x && min.y < other.max.y && other.min.y < max.y;
    }
    Rect Intersection(const Rect& other) const {
        const glm::vec2 low = glm::max(min, other.min);
        return {low, glm::max(low, glm::min(max, other.max))};
    }
    /// Returns the rectangle with its sides moved inward by these lengths.
    Rect Inset(float left, float top, float right, float bottom) const {
        return {{min.x + left, min.y + bottom}, {max.x - right, max.y - top}};
    }
    bool operator==(const Rect&) const = default;
};

} // namespace engine
