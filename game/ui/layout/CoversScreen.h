#pragma once

#include "engine/scene/Component.h"

/// Keeps this object's rectangle on the whole screen, even inside the safe area or a page: for veils and backdrops.
class CoversScreen : public engine::Component {
public:
    /// Covers the screen once, for an object without this component.
    static void Apply(engine::SceneObject& object);

    void OnEnable() override { Apply(*object); }
    void OnUpdate() override { Apply(*object); }
};
