/*
 * Moves the element along a circle around the position that it had in OnStart.
 */
#include "game/ui/effects/RotateCircular.h"

#include "engine/ui/RectTransform.h"

#include <cmath>
#include <numbers>

static const engine::Registered<RotateCircular> registeredRotateCircular;

void RotateCircular::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("rotateSpeed", rotateSpeed)("radius", radius);
}

void RotateCircular::OnStart() { center = engine::RectTransform::Of(*object).AnchoredPosition(); }

void RotateCircular::OnUpdate() {
    // Wrapping after a full turn keeps the angle small, where a float is precise.
    angle = std::fmod(angle + rotateSpeed * engine::Time::UnscaledDelta(), 2 * std::numbers::pi_v<float>);
    // Sine for x and cosine for y put angle 0 at the top and pi/2 on the right.
    engine::RectTransform::Of(*object).SetAnchoredPosition(center +
                                                           radius * glm::vec2(std::sin(angle), std::cos(angle)));
}
