/*
 * Swings the element between -angle and angle by a sine of the clock, and sets it straight when
 * disabled.
 */
#include "game/ui/effects/WiggleUI.h"

#include <cmath>

static const engine::Registered<WiggleUI> registeredWiggleUI;

void WiggleUI::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("angle", angle)("secondsPerSwing", secondsPerSwing);
}

// Neighbours are 1 radian apart, which is about a sixth of a swing.
void WiggleUI::OnUpdate() {
    // The sibling index keeps neighbours from wiggling in step.
    const double phase = 2 * M_PI * engine::Time::Real() / secondsPerSwing + Owner().SiblingIndex();
    Transform().SetLocalAngles({0, 0, angle * static_cast<float>(std::sin(phase))});
}

void WiggleUI::OnDisable() { Transform().SetLocalAngles({0, 0, 0}); }
