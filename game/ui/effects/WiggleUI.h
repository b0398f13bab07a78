#pragma once

#include "engine/scene/Component.h"

/// Makes an element tremble a little: it waits to be tapped.
class WiggleUI : public engine::Component {
public:
    float angle = 2.5f, secondsPerSwing = 0.32f;

    void Describe(engine::Fields& f) override;
    void OnUpdate() override;
    void OnDisable() override;
};
