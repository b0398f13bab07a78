#pragma once

#include "engine/ui/Image.h"

/// Fills an image once, each time that it is switched on.
class RadialProgress : public engine::Component {
public:
    engine::Ref<engine::Image> LoadingBar;
    float speed = 0; ///< Percent a second.

    void Describe(engine::Fields& f) override;
    void OnEnable() override;
    void OnUpdate() override;

private:
    float currentValue = 0;
};
