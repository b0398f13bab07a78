/*
 * Derives the angle from the clock instead of adding to it, so objects with the same speed turn in
 * step.
 */
#include "game/ui/effects/Spin.h"

#include <cmath>

static const engine::Registered<Spin> registeredSpin;

void Spin::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("degreesPerSecond", degreesPerSecond);
}

void Spin::OnUpdate() {
    Transform().SetLocalAngles({0, 0, static_cast<float>(std::fmod(engine::Time::Real() * degreesPerSecond, 360))});
}
