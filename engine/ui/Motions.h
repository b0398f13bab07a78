#pragma once

#include "engine/tween/Motion.h"
#include "engine/values/Color.h"

#include <glm/vec2.hpp>

namespace engine {

class CanvasGroup;
class Graphic;
class RectTransform;

// Animations of UI elements, for `Tween`.
Motion AlphaTo(CanvasGroup& group, float alpha, float seconds);
Motion AlphaTo(Graphic& graphic, float alpha, float seconds);
Motion ColorTo(Graphic& graphic, const Color& color, float seconds);
/// Animates the anchored position.
Motion AnchorTo(RectTransform& rect, glm::vec2 anchoredPosition, float seconds);

} // namespace engine
