#pragma once

#include "engine/scene/Component.h"

/// Turns off the waving flag and two shadows of its scene on a weak device.
class LowSpecMode : public engine::Component {
public:
    engine::Ref<engine::Component> flag; ///< The component that makes the flag wave.
    engine::Ref<engine::SceneObject> ball_shadow, goal_keeper_shadow;

    void Describe(engine::Fields& f) override;
    void OnStart() override;
};
