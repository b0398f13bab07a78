#include "game/battle/looks/units/SmoothMotion.h"

#include "engine/drawing/Audience.h"

namespace TDCore {

static const engine::Registered<SmoothMotion> registered;

/// Nothing glides this far in one step: it was put there.
constexpr float jump = 1;

void SmoothMotion::OnEnable() {
    if (object->Parent() == nullptr) return;
    Transform().SetLocalPosition(glm::vec3(0));
    last = current = object->Parent()->transform.Position();
}

void SmoothMotion::OnFixedUpdate() {
    if (!engine::Audience::IsThere() || object->Parent() == nullptr) return;
    last = current;
    current = object->Parent()->transform.Position();
    if (glm::distance(last, current) > jump) last = current;
}

void SmoothMotion::OnLateUpdate() {
    if (!engine::Audience::IsThere() || object->Parent() == nullptr) return;
    const glm::vec3 behind = glm::mix(last, current, engine::Time::StepFraction()) - current;
    Transform().SetLocalPosition(glm::inverse(object->Parent()->transform.LocalRotation()) * behind);
}

} // namespace TDCore
