#pragma once

#include "engine/scene/Component.h"
#include "engine/tween/Tween.h"

/// Makes an object grow from nothing, or shrink to nothing, when `ScaleObject` is called.
class ScaleableObject : public engine::Component {
public:
    engine::Ref<engine::SceneObject> scaleObject; ///< This component's own object, unless the layout names another.
    engine::Easing scaleCurve = engine::Ease::InOutQuad;
    float scaleLength = 0.2f;

    /// Does nothing while this component's object is inactive.
    void ScaleObject(bool scaleIn);

    void Describe(engine::Fields& f) override;
    void OnDisable() override { scaling.Kill(); }

private:
    engine::Tween scaling;
};
