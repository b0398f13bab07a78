#pragma once

#include "engine/ui/Image.h"

/// Makes the pattern of a tiled image drift.
class ScrollingRawImage : public engine::Component {
public:
    engine::Ref<engine::Image> scrollingImage;
    float scrollingSpeedX = 0.0005f, scrollingSpeedY = 0.0005f; ///< Tiles per sixtieth of a second.

    void Describe(engine::Fields& f) override;
    void OnUpdate() override;
};
