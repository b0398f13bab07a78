/*
 * Moves or scales the element along a wave while its IdleBurst reports progress. Between two
 * bursts the angle is 0 and so is the swing, which leaves the element at rest.
 */
#include "game/ui/effects/Floating.h"

#include "engine/ui/RectTransform.h"

#include <cmath>
#include <numbers>

static const engine::Registered<Floating> registeredFloating;

void Floating::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("height", height)("growth", growth)("seconds", seconds)("every", every);
}

void Floating::OnCreate() { restingHeight = engine::RectTransform::Of(*object).AnchoredPosition().y; }

void Floating::OnUpdate() {
    const float angle = burst.Advance(*object, seconds, every).value_or(0) * std::numbers::pi_v<float>;
    // A quarter into a burst, this is 1 * 1.3 * 0.71, or about 0.92. Without a pause, the plain
    // sine joins up with the next burst by itself.
    const float swing = std::sin(2 * angle) * (every > seconds ? 1.3f * std::sin(angle) : 1); // starts and ends softly
    auto& rect = engine::RectTransform::Of(*object);
    if (height != 0) rect.SetAnchoredPosition({rect.AnchoredPosition().x, restingHeight + height * swing});
    if (growth != 0) object->transform.SetLocalScale(1 + growth * swing);
}
