/*
 * Builds motions that take one property of a UI element to a target value. Each function hands
 * over a getter and a setter, which read and write the element itself.
 */
#include "engine/ui/Motions.h"

#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Graphic.h"

namespace engine {

Motion AlphaTo(CanvasGroup& group, float alpha, float seconds) {
    return Motion::Of(
        group, alpha, seconds, [](const CanvasGroup& g) { return g.alpha; },
        [](CanvasGroup& g, float value) { g.alpha = value; });
}
Motion AlphaTo(Graphic& graphic, float alpha, float seconds) {
    // Touches just the alpha, so the other channels can change meanwhile.
    return Motion::Of(
        graphic, alpha, seconds, [](const Graphic& g) { return g.color.a; },
        [](Graphic& g, float value) { g.color.a = value; });
}
Motion ColorTo(Graphic& graphic, const Color& color, float seconds) {
    // Includes the alpha, and so conflicts with a simultaneous `AlphaTo`.
    return Motion::Of(
        graphic, color, seconds, [](const Graphic& g) { return g.color; },
        [](Graphic& g, const Color& value) { g.color = value; });
}
Motion AnchorTo(RectTransform& rect, glm::vec2 anchoredPosition, float seconds) {
    return Motion::Of(
        rect, anchoredPosition, seconds, [](const RectTransform& r) { return r.AnchoredPosition(); },
        [](RectTransform& r, glm::vec2 value) { r.SetAnchoredPosition(value); });
}

} // namespace engine
