#pragma once

#include <glm/vec3.hpp>

namespace TDCore {

class UnitTower;

namespace LiftedTower {

/// A preview that looks like this tower, and is drawn above everything on the boards. Whoever asks for it destroys it.
UnitTower& Of(const UnitTower& tower, const glm::vec3& position);

} // namespace LiftedTower
} // namespace TDCore
