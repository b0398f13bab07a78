#pragma once

#include "engine/scene/Component.h"

/// Spares a weak device the waving flag and two shadows of its scene.
class LowSpecMode : public engine::Component {
public:
    engine::Ref<engine::Component> flag; ///< What makes the flag wave.
    engine::Ref<engine::SceneObject> ball_shadow, goal_keeper_shadow;

    void Describe(engine::Fields& f) override;
    void OnStart() override;
};
