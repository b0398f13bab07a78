#pragma once

#include "engine/collision/Ray.h"

#include <optional>

namespace engine {

/// A sphere, or a box with any rotation, in world coordinates.
struct Shape {
    glm::vec3 center{0};
    float radius = 0; ///< Of the sphere, or of one that encloses the box.
    bool isBox = false;
    glm::vec3 axes[3]{}; ///< Directions of the box's edges, each of length 1.
    glm::vec3 half{0};   ///< Half the box's size along its axes.

    /// Returns the point of this shape that is nearest to `point`.
    glm::vec3 Nearest(const glm::vec3& point) const;
    bool Overlaps(const Shape& other) const;
    /// Returns the distance at which a ray enters the shape. A ray that begins inside the shape doesn't hit it.
    std::optional<float> Distance(const Ray& ray) const;
};

} // namespace engine
