#pragma once

#include "engine/ui/Image.h"

/// Fills an image from empty to full each time this object is activated.
class RadialProgress : public engine::Component {
public:
    engine::Ref<engine::Image> LoadingBar;
    float speed = 0; ///< Percent per second.

    void Describe(engine::Fields& f) override;
    void OnEnable() override;
    void OnUpdate() override;

private:
    float currentValue = 0;
};
