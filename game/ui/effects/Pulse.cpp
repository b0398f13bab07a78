/*
 * Scales the object up in the first quarter of `seconds` and back to 1 in the rest.
 */
#include "game/ui/effects/Pulse.h"

static const engine::Registered<Pulse> registeredPulse;

void Pulse::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("scale", scale)("seconds", seconds);
}

void Pulse::Play() {
    // An earlier pulse would otherwise keep changing the same scale.
    swelling.Kill();
    swelling = engine::Tween::Start(this, engine::ScaleTo(*object, scale, seconds * 0.25f))
                   .Append(engine::ScaleTo(*object, 1, seconds * 0.75f).With(engine::Ease::OutBack));
}
