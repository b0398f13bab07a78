#pragma once

#include "engine/scene/Component.h"

/// Turns without end, as the rays behind a reward do.
class Spin : public engine::Component {
public:
    float degreesPerSecond = -20;

    void Describe(engine::Fields& f) override;
    void OnUpdate() override;
};
