#pragma once

#include "engine/scene/Component.h"

/// Keeps its rectangle on the whole screen, also from inside the safe area or a page: for veils and backdrops.
class CoversScreen : public engine::Component {
public:
    /// Once, for an object that has no such component.
    static void Apply(engine::SceneObject& object);

    void OnEnable() override { Apply(*object); }
    void OnUpdate() override { Apply(*object); }
};
