/*
 * Turns a choice of axis into its unit vector.
 */
#pragma once

#include <glm/vec3.hpp>

namespace TDCore {

enum class Axis { X, Y, Z };

// Each comparison gives 1 or 0, so Y becomes (0, 1, 0).
inline glm::vec3 DirectionOf(Axis axis) { return {axis == Axis::X, axis == Axis::Y, axis == Axis::Z}; }

} // namespace TDCore
