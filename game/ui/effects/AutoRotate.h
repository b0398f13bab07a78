#pragma once

#include "engine/scene/Component.h"

/// Rotates endlessly about its own axes. This redraws the screen, so don't use it on a page that should save power.
class AutoRotate : public engine::Component {
public:
    float rotateX = 0, rotateY = 0, rotateZ = 0; ///< Multiplied by `speed`, these are degrees per second.
    float speed = 100;

    void Describe(engine::Fields& f) override;
    void OnUpdate() override;
};
