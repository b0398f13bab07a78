#pragma once

#include "engine/scene/Component.h"

/// Stops a flag from waving, and hides two shadows, on a weak device.
class LowSpecMode : public engine::Component {
public:
    engine::Ref<engine::Component> flag; ///< The component that makes the flag wave.
    engine::Ref<engine::SceneObject> ball_shadow, goal_keeper_shadow;

    void Describe(engine::Fields& f) override;
    void OnStart() override;
};
