#include "game/battle/looks/units/SmoothMotion.h"

namespace TDCore {

static const engine::Registered<SmoothMotion> registeredSmoothMotion;

/// In units. An object that moves further than this in one step was placed there, and doesn't glide.
constexpr float jump = 1;

void SmoothMotion::OnEnable() {
    if (Transform().Parent() == nullptr) return;
    Transform().SetLocalPosition(glm::vec3(0));
    last = current = Transform().Parent()->Position();
}

void SmoothMotion::OnFixedUpdate() {
    if (Transform().Parent() == nullptr) return;
    last = current;
    current = Transform().Parent()->Position();
    if (glm::distance(last, current) > jump) last = current;
}

void SmoothMotion::OnLateUpdate() {
    if (Transform().Parent() == nullptr) return;
    const glm::vec3 behind = glm::mix(last, current, engine::Time::StepFraction()) - current;
    Transform().SetLocalPosition(glm::inverse(Transform().Parent()->LocalRotation()) * behind);
}

} // namespace TDCore
