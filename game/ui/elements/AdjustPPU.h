#pragma once

#include "engine/scene/Component.h"

/// Scales the borders of this object's image differently on phones and tablets.
class AdjustPPU : public engine::Component {
public:
    float phone = 1, tablet = 1;

    void Describe(engine::Fields& f) override;
    void OnEnable() override { Adjust(); }
    void OnRectChanged() override { Adjust(); }

private:
    void Adjust();
};
