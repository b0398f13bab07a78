#pragma once

#include <glm/vec3.hpp>

namespace TDCore {

class UnitTower;

namespace LiftedTower {

/// Creates a preview that looks like `tower` and is drawn above the boards. The caller destroys it.
UnitTower& Of(const UnitTower& tower, const glm::vec3& position);

} // namespace LiftedTower
} // namespace TDCore
