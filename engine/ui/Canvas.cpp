/*
 * Fits a root canvas to the window and registers enabled canvases with `UiScreen`. The root alone
 * computes a scale and resizes itself, while canvases below it take over its scale.
 */
#include "engine/ui/Canvas.h"

#include "engine/drawing/Painter.h"
#include "engine/ui/UiScreen.h"

#include <algorithm>
#include <cmath>

namespace engine {

static const Registered<Canvas> registeredCanvas;

void Canvas::Describe(Fields& f) {
    Component::Describe(f);
    f("referenceSize", referenceSize)("match", match)("order", order)("ownOrder", ownOrder);
}

Canvas* Canvas::Of(const SceneObject& object) {
    Canvas* found = nullptr;
    // Goes on after a match, so the topmost canvas wins.
    for (const SceneObject* at = &object; at != nullptr; at = at->Parent())
        if (auto* canvas = at->GetComponent<Canvas>()) found = canvas;
    return found;
}

bool Canvas::IsRoot() const {
    return object->Parent() == nullptr || object->Parent()->GetComponentInParent<Canvas>() == nullptr;
}

bool Canvas::IsShown() const {
    for (const SceneObject* at = object; at != nullptr; at = at->Parent())
        if (const auto* canvas = at->GetComponent<Canvas>(); canvas != nullptr && !canvas->IsActive()) return false;
    return true;
}

float Canvas::ScaleFactor() const {
    // `Of` returns the root, so this recurses just once.
    if (!IsRoot()) return Of(*object)->ScaleFactor();
    // A screen of 540 x 1920 with the default reference size has shares 0.5 and 1. A negative
    // `match` gives 0.5, and a `match` of 0.5 gives about 0.71.
    const glm::vec2 share = glm::vec2(Painter::Size()) / referenceSize;
    if (match < 0) return std::min(share.x, share.y);
    return std::pow(share.x, 1 - match) * std::pow(share.y, match);
}

void Canvas::FitScreen() {
    if (!IsRoot()) return;
    const glm::vec2 screen = Painter::Size();
    const float scale = ScaleFactor();
    RectTransform& rect = RectTransform::Of(*object);
    if (rect.IsStretched(0) || rect.IsStretched(1)) rect.SetAnchors({0, 0}, {0, 0});
    // The local scale set below multiplies this size again, so together they cover the screen
    // exactly.
    rect.SetSizeDelta(screen / scale);
    rect.SetAnchoredPosition(screen * rect.Pivot());
    object->transform.SetLocalScale(scale);
}

void Canvas::OnCreate() { FitScreen(); }
void Canvas::OnEnable() { UiScreen::Add(*this); }
void Canvas::OnDisable() { UiScreen::Remove(*this); }

} // namespace engine
