/*
 * Resizes its own object to the preferred size that `LayoutQueue` reports, on the axes that are
 * set to fit, and asks for a new layout when it is enabled or its fields change.
 */
#include "engine/ui/layout/SizeFitter.h"

#include "engine/ui/RectTransform.h"
#include "engine/ui/layout/LayoutQueue.h"

namespace engine {

static const Registered<SizeFitter> registeredSizeFitter;

void SizeFitter::Describe(Fields& f) {
    Component::Describe(f);
    f("fitWidth", fitWidth)("fitHeight", fitHeight);
}

void SizeFitter::OnEnable() { LayoutQueue::WantedSizeChanged(*object); }

void SizeFitter::ArrangeSelf(int axis) {
    if (!Fits(axis)) return;
    RectTransform& rect = RectTransform::Of(*object);
    const float wanted = LayoutQueue::SizeOf(rect, axis).preferred;
    const float growth = wanted - rect.Size()[axis];
    if (growth == 0) return;
    const float pivot = rect.Pivot()[axis];
    if (pivot == 0.5f && !rect.IsStretched(axis)) {
        glm::vec2 position = rect.AnchoredPosition();
        // Resizing happens around the pivot. With the anchor at 0 and a growth of 20, the centre
        // moves by 10, so the low edge stays in place.
        position[axis] += growth * (pivot - rect.AnchorMin()[axis]);
        rect.SetAnchoredPosition(position);
    }
    rect.SetSize(axis, wanted);
}

} // namespace engine
