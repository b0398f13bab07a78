#pragma once

#include "engine/values/Color.h"
#include "engine/drawing/Picture.h"

#include <glm/vec2.hpp>
#include <span>

namespace engine {

struct RibbonPoint {
    glm::vec2 place; ///< In pixels.
    float width;     ///< In pixels.
    Color color;
};

/// A picture that runs along a ribbon and repeats.
struct RibbonPicture {
    const Picture* picture = nullptr; ///< Without one the ribbon has its plain colours.
    float length = 0;                 ///< Of one repetition, in pixels.
    float scroll = 0;                 ///< How far it has moved along, in repetitions.
};

/// Draws a band through points on the screen, with smooth edges and joints. A closed one ends where it begins.
void DrawRibbon(std::span<const RibbonPoint> points, bool closed = false, const RibbonPicture& filling = {});

} // namespace engine
