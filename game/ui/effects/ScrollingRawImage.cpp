/*
 * Shifts the image's tile offset in each frame, unless the image is missing or its object is
 * switched off.
 */
#include "game/ui/effects/ScrollingRawImage.h"

#include <glm/common.hpp>

static const engine::Registered<ScrollingRawImage> registeredScrollingRawImage;

void ScrollingRawImage::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("scrollingImage", scrollingImage)("scrollingSpeedX", scrollingSpeedX)("scrollingSpeedY", scrollingSpeedY);
}

void ScrollingRawImage::OnUpdate() {
    if (!scrollingImage || !scrollingImage->object->IsActiveSelf()) return;
    constexpr float stepsPerSecond = 60;
    const glm::vec2 way = glm::vec2(scrollingSpeedX, scrollingSpeedY) * stepsPerSecond * engine::Time::UnscaledDelta();
    const glm::vec2 tile = scrollingImage->GetPicture().Size();
    // An offset of a whole tile looks like none, so wrapping is invisible and keeps the numbers
    // small. The check avoids dividing by a size of 0.
    if (tile.x > 0 && tile.y > 0) scrollingImage->tileOffset = glm::mod(scrollingImage->tileOffset + way * tile, tile);
}
