#pragma once

#include "engine/scene/Component.h"

/// Makes this object cover the whole screen, even if it lies inside the safe area or a page. For veils and backdrops.
class CoversScreen : public engine::Component {
public:
    /// Covers the screen once, for an object without this component.
    static void Apply(engine::SceneObject& object);

    void OnEnable() override { Apply(*object); }
    void OnUpdate() override { Apply(*object); }
};
