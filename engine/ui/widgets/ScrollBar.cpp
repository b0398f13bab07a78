/*
 * Sets the thumb's anchors each frame from the scroll view's position, so the thumb covers the
 * visible share of its parent.
 */
#include "engine/ui/widgets/ScrollBar.h"

#include <algorithm>

namespace engine {

static const Registered<ScrollBar> registeredScrollBar;

void ScrollBar::Describe(Fields& f) {
    Component::Describe(f);
    f("view", view)("thumb", thumb)("vertical", vertical);
}

void ScrollBar::OnLateUpdate() {
    if (!view || !thumb) return;
    const int axis = vertical ? 1 : 0;
    const float hidden = view->ScrollableLength()[axis], seen = view->Viewport().Size()[axis];
    // With 100 units seen and 300 hidden, the thumb covers 0.25 of the bar. It starts at 0.75 when
    // the position is 1, and so ends exactly at 1.
    const float length = hidden > 0.5f ? std::max(0.08f, seen / (seen + hidden)) : 0;
    thumb->Owner().SetActive(length > 0);
    const float start = std::clamp(view->NormalizedPosition()[axis], 0.0f, 1.0f) * (1 - length);
    glm::vec2 min(0), max(1);
    min[axis] = start;
    max[axis] = start + length;
    if (min == thumb->AnchorMin() && max == thumb->AnchorMax()) return;
    thumb->SetAnchors(min, max);
    thumb->SetOffsets({0, 0}, {0, 0});
}

} // namespace engine
