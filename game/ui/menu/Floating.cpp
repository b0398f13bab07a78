/*
 * Moves or scales an object along a sine wave of the real time. As the phase comes from the clock,
 * objects with the same period swing in step.
 */
#include "game/ui/menu/Floating.h"

#include "engine/ui/RectTransform.h"

#include <cmath>
#include <numbers>

static const engine::Registered<Floating> registered;

void Floating::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("height", height)("growth", growth)("seconds", seconds);
}

void Floating::OnCreate() { restingHeight = engine::RectTransform::Of(*object).AnchoredPosition().y; }

void Floating::OnUpdate() {
    // With a period of 4 seconds, time 5 is a quarter of the way through, where the sine is 1 and
    // the object is highest.
    const double phase = std::fmod(engine::Time::Real(), seconds) / seconds * 2 * std::numbers::pi;
    const float swing = static_cast<float>(std::sin(phase));
    auto& rect = engine::RectTransform::Of(*object);
    // Measured from the resting height, so the movement can't drift. A height of 0 leaves the
    // position to others.
    if (height != 0) rect.SetAnchoredPosition({rect.AnchoredPosition().x, restingHeight + height * swing});
    if (growth != 0) object->transform.SetLocalScale(1 + growth * swing);
}
