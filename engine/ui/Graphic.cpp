/*
 * Describes the fields that graphics share, tests touches in the rectangle's local coordinates,
 * and tells the layout queue when the wanted size has changed.
 */
#include "engine/ui/Graphic.h"

#include "engine/ui/layout/LayoutQueue.h"

namespace engine {

void Graphic::Describe(Fields& f) {
    Component::Describe(f);
    f("color", color)("touchable", touchable)("touchMargin", touchMargin);
}

bool Graphic::TakesTouch(glm::vec2 screen) const {
    // Negative insets move the sides outward.
    return Rect()
        .LocalRect()
        .Inset(-touchMargin, -touchMargin, -touchMargin, -touchMargin)
        .Contains(Rect().ScreenToLocal(screen));
}

void Graphic::WantedSizeChanged() {
    if (IsActive()) LayoutQueue::WantedSizeChanged(*object);
}

} // namespace engine
