/*
 * Counts from 0 to 1 or back, and sets the target's scale to the value of scaleCurve at that
 * point.
 */
#include "game/ui/effects/ScaleableObject.h"

static const engine::Registered<ScaleableObject> registeredScaleableObject;

void ScaleableObject::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("scaleObject", scaleObject)("scaleCurve", scaleCurve)("scaleLength", scaleLength);
    f.Method("ScaleObject", this, &ScaleableObject::ScaleObject);
}

void ScaleableObject::ScaleObject(bool scaleIn) {
    if (!object->IsActive()) return;
    if (!scaleObject) scaleObject = object;
    const auto show = [this](double part) {
        if (scaleObject) scaleObject->transform.SetLocalScale(scaleCurve(static_cast<float>(part)));
    };
    const double from = scaleIn ? 0 : 1;
    scaling.Kill();
    // Shows the starting scale at once instead of waiting for the tween's first step.
    show(from);
    // The count is linear because `show` already applies scaleCurve; a second easing would distort
    // it.
    scaling = engine::Tween::Start(this, engine::Count(from, 1 - from, scaleLength, show).With(engine::Ease::Linear));
}
