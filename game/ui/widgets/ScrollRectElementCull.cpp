/*
 * Compares the row's rectangle on the screen with that of the enclosing scroll view in each late
 * update, and switches the row's objects when the result changes.
 */
#include "game/ui/widgets/ScrollRectElementCull.h"

#include "engine/ui/widgets/ScrollView.h"

static const engine::Registered<ScrollRectElementCull> registeredScrollRectElementCull;

void ScrollRectElementCull::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("onVisibleObjects", onVisibleObjects);
}

void ScrollRectElementCull::OnEnable() {
    scrollRect = object->GetComponentInParent<engine::ScrollView>();
    // Inside a scroll view, the objects stay off until the first check. Without one they stay on,
    // since nothing checks them.
    Show(!scrollRect);
}

void ScrollRectElementCull::OnLateUpdate() {
    if (!scrollRect) return;
    const engine::Rect row = engine::RectTransform::Of(*object).ScreenRect();
    // A row 100 pixels high counts as visible from 100 pixels outside the viewport.
    const glm::vec2 early = row.Size(); // so that the row is ready before it comes into view
    const bool visible =
        row.Inset(-early.x, -early.y, -early.x, -early.y).Overlaps(scrollRect->Viewport().ScreenRect());
    if (visible != isVisible) Show(visible);
}

void ScrollRectElementCull::Show(bool visible) {
    isVisible = visible;
    for (const auto& shown : onVisibleObjects) shown->SetActive(visible);
    onVisible(visible);
}
