#pragma once

#include <glm/vec3.hpp>
#include <optional>
#include <vector>

namespace TDCore {

/// Divides a path into steps, and chooses the point where a thrown trap will land.
class PathSteps {
public:
    PathSteps(const std::vector<glm::vec3>& waypoints, float stepLength);

    const std::vector<glm::vec3>& Points() const { return points; }
    /// Returns a point of the path near the thrower. The larger `shift` is, the further away it can be. `number`, from
    /// 0 to 99, chooses one of the possible points. Returns nothing if the path has no points.
    std::optional<glm::vec3> Choose(const glm::vec3& thrower, int shift, int number) const;

private:
    const std::vector<glm::vec3>& waypoints;
    std::vector<glm::vec3> points;
};

} // namespace TDCore
