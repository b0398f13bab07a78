#pragma once

#include "engine/tween/Motion.h"

namespace engine {
class RectTransform;
}

/// The ways in which an element arrives. Each puts it where it comes from at once, and answers the motion to its rest.
namespace Entrance {

engine::Motion Grow(engine::SceneObject& object, const glm::vec3& from, const glm::vec3& rest, float seconds);
engine::Motion Slide(engine::RectTransform& rect, glm::vec2 offset, glm::vec2 rest, float seconds);

} // namespace Entrance
