/*
 * Turns the object a little further in each frame, measured in unscaled time.
 */
#include "game/ui/effects/AutoRotate.h"

#include <glm/gtc/quaternion.hpp>

static const engine::Registered<AutoRotate> registeredAutoRotate;

void AutoRotate::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("rotateX", rotateX)("rotateY", rotateY)("rotateZ", rotateZ)("speed", speed);
}

void AutoRotate::OnUpdate() {
    const glm::vec3 degrees = glm::vec3(rotateX, rotateY, rotateZ) * speed * engine::Time::UnscaledDelta();
    // Multiplying on the right turns about the object's own axes, and normalizing stops rounding
    // errors from building up.
    Transform().SetLocalRotation(glm::normalize(Transform().LocalRotation() * engine::Transform::FromAngles(degrees)));
}
