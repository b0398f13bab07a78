#pragma once

#include "engine/drawing/Picture.h"
#include "engine/values/Color.h"

#include <glm/vec2.hpp>
#include <span>

namespace engine {

struct RibbonPoint {
    glm::vec2 place; ///< In pixels.
    float width;     ///< In pixels.
    Color color;
};

/// A picture that is repeated along a ribbon.
struct RibbonPicture {
    const Picture* picture = nullptr; ///< If null, the ribbon has plain colours.
    float length = 0;                 ///< Length of one repetition, in pixels.
    float scroll = 0;                 ///< How far the picture has moved along the ribbon, in repetitions.
};

/// Draws a ribbon through points on the screen. If `closed`, the last point is joined to the first one.
void DrawRibbon(std::span<const RibbonPoint> points, bool closed = false, const RibbonPicture& filling = {});

} // namespace engine
