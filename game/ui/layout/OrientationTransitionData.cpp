/*
 * Lets a scene set its own duration and easing curve for the transitions that follow a rotation.
 */
#include "game/ui/layout/OrientationTransitionData.h"

static const engine::Registered<OrientationTransitionData> registeredOrientationTransitionData;

void OrientationTransitionData::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("orientationTransitionTimeSeconds", timing.seconds)("orientationTransitionAnimationCurve", timing.curve);
}
