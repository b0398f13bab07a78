#pragma once

#include "engine/scene/Component.h"

/// Turns about its own axes without end, as the rays behind a reward do. Not for a page that should rest.
class AutoRotate : public engine::Component {
public:
    float rotateX = 0, rotateY = 0, rotateZ = 0; ///< Times the speed, these are degrees a second.
    float speed = 100;

    void Describe(engine::Fields& f) override;
    void OnUpdate() override;
};
