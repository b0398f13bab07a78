#pragma once

#include "engine/scene/Component.h"

/// Makes an element wiggle a little, to draw attention to it.
class WiggleUI : public engine::Component {
public:
    float angle = 2.5f, secondsPerSwing = 0.32f;

    void Describe(engine::Fields& f) override;
    void OnUpdate() override;
    void OnDisable() override;
};
