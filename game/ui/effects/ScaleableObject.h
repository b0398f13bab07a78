#pragma once

#include "engine/scene/Component.h"
#include "engine/tween/Tween.h"

/// Lets an object grow from nothing, or shrink to it, when it is told to.
class ScaleableObject : public engine::Component {
public:
    engine::Ref<engine::SceneObject> scaleObject; ///< Its own, unless the layout names another.
    engine::Easing scaleCurve = engine::Ease::InOutQuad;
    float scaleLength = 0.2f;

    /// Nothing while it is switched off.
    void ScaleObject(bool scaleIn);

    void Describe(engine::Fields& f) override;
    void OnDisable() override { scaling.Kill(); }

private:
    engine::Tween scaling;
};
