#pragma once

#include "engine/collision/Ray.h"

#include <optional>

namespace engine {

/// A ball, or a box turned in any way, in the coordinates of the world.
struct Shape {
    glm::vec3 center{0};
    float radius = 0; ///< Of the ball, or of one around the box.
    bool isBox = false;
    glm::vec3 axes[3]{}; ///< Of the box, each of length 1.
    glm::vec3 half{0};   ///< Half the size along them.

    /// The point of this shape that is nearest to another one.
    glm::vec3 Nearest(const glm::vec3& point) const;
    bool Overlaps(const Shape& other) const;
    /// How far a ray gets until it enters. A ray that begins inside doesn't hit.
    std::optional<float> Distance(const Ray& ray) const;
};

} // namespace engine
