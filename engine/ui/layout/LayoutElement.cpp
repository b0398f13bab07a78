/*
 * Stores size overrides and reports to `LayoutQueue` when they may have changed, including when
 * the component is switched on or off.
 */
#include "engine/ui/layout/LayoutElement.h"

#include "engine/ui/layout/LayoutQueue.h"

namespace engine {

static const Registered<LayoutElement> registeredLayoutElement;

void LayoutElement::Describe(Fields& f) {
    Component::Describe(f);
    f("min", min)("preferred", preferred)("flexible", flexible)("ignored", ignored);
}

void LayoutElement::OnEnable() { LayoutQueue::WantedSizeChanged(*object); }

void LayoutElement::Set(glm::vec2& field, glm::vec2 value) {
    // Setting the same value again causes no new layout.
    if (field == value) return;
    field = value;
    LayoutQueue::WantedSizeChanged(*object);
}

} // namespace engine
