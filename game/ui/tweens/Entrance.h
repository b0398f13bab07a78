#pragma once

#include "engine/tween/Motion.h"

namespace engine {
class RectTransform;
}

/// Ways in which an element can appear. Each function puts the element at its starting point, and returns the motion
/// to its resting place or size.
namespace Entrance {

engine::Motion Grow(engine::SceneObject& object, const glm::vec3& from, const glm::vec3& rest, float seconds);
engine::Motion Slide(engine::RectTransform& rect, glm::vec2 offset, glm::vec2 rest, float seconds);

} // namespace Entrance
