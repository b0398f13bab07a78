#pragma once

#include "engine/ui/Image.h"

/// Lets the pattern of a tiled image drift.
class ScrollingRawImage : public engine::Component {
public:
    engine::Ref<engine::Image> scrollingImage;
    float scrollingSpeedX = 0.0005f, scrollingSpeedY = 0.0005f; ///< Tiles in a sixtieth of a second.

    void Describe(engine::Fields& f) override;
    void OnUpdate() override;
};
