#pragma once

#include <glm/vec3.hpp>
#include <optional>
#include <vector>

namespace TDCore {

/// A path as points of equal distance, and the place on it where a trap that is thrown from a tower comes to lie.
class PathSteps {
public:
    PathSteps(const std::vector<glm::vec3>& waypoints, float stepLength);

    const std::vector<glm::vec3>& Points() const { return points; }
    /// A point near the thrower, shifted along the path by chance. `number` is 0 to 99. None on a path without points.
    std::optional<glm::vec3> Choose(const glm::vec3& thrower, int shift, int number) const;

private:
    const std::vector<glm::vec3>& waypoints;
    std::vector<glm::vec3> points;
};

} // namespace TDCore
