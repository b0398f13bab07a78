/*
 * Registers the mask component and describes its margin as a field.
 */
#include "engine/ui/RectMask.h"

namespace engine {

static const Registered<RectMask> registeredRectMask;

void RectMask::Describe(Fields& f) {
    Component::Describe(f);
    f("margin", margin);
}

} // namespace engine
