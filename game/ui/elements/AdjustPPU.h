#pragma once

#include "engine/scene/Component.h"

/// Draws the borders of the image on this object larger or smaller on a tablet than on a phone.
class AdjustPPU : public engine::Component {
public:
    float phone = 1, tablet = 1;

    void Describe(engine::Fields& f) override;
    void OnEnable() override { Adjust(); }
    void OnRectChanged() override { Adjust(); }

private:
    void Adjust();
};
