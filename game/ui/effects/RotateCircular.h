#pragma once

#include "engine/scene/Component.h"

/// Circles clockwise around its original position, starting straight above it.
class RotateCircular : public engine::Component {
public:
    float rotateSpeed = 5; ///< Radians per second.
    float radius = 5;

    void Describe(engine::Fields& f) override;
    void OnStart() override;
    void OnUpdate() override;

private:
    glm::vec2 center{0};
    float angle = 0;
};
