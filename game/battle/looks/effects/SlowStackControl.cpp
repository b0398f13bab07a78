/*
 * Spaces marks evenly in a row by their index, and picks the index by asking the other marks below
 * the same unit.
 */
#include "game/battle/looks/effects/SlowStackControl.h"

#include <algorithm>

namespace TDCore {

static const engine::Registered<SlowStackControl> registeredSlowStackControl;

void SlowStackControl::SetStackIndex(int index) {
    stackIndex = index;
    // Index 1 is the middle: with a spacing of 0.2, the indices 0, 1 and 2 give x = -0.2, 0 and
    // 0.2.
    Transform().SetLocalPosition({static_cast<float>(index - 1) * spacing, 0, 0});
}

void SlowStackControl::TakeFreePlace(const engine::SceneObject& unit) {
    const auto marks = unit.GetComponentsInChildren<SlowStackControl>();
    for (int index = 0; index < places; ++index) {
        // The mark skips itself, so its own old index counts as free. If every place is taken, it
        // keeps its index and position.
        const bool taken = std::ranges::any_of(
            marks, [&](const SlowStackControl* mark) { return mark != this && mark->stackIndex == index; });
        if (!taken) return SetStackIndex(index);
    }
}

void SlowStackControl::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("spacing", spacing);
}

} // namespace TDCore
