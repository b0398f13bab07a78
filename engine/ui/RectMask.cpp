#include "engine/ui/RectMask.h"

namespace engine {

static const Registered<RectMask> registered;

void RectMask::Describe(Fields& f) {
    Component::Describe(f);
    f("margin", margin);
}

} // namespace engine
