/*
 * Registers the component and describes the renderer that `SetIcon` writes to.
 */
#include "game/battle/looks/effects/EffectMark.h"

namespace TDCore {

static const engine::Registered<EffectMark> registeredEffectMark;

void EffectMark::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("icon", icon);
}

} // namespace TDCore
