#pragma once

#include "engine/drawing/Painter.h"
#include "engine/drawing/Picture.h"
#include "engine/values/Color.h"

#include <glm/vec2.hpp>

namespace engine {

/// Where a rectangle, measured in units, is on the screen. It may be rotated, scaled or flipped, like its object.
struct Placement {
    glm::vec2 origin{0};   ///< The rectangle's upper left corner, in pixels.
    glm::vec2 right{1, 0}; ///< One unit to the right, in pixels.
    glm::vec2 down{0, 1};  ///< One unit down, in pixels.

    glm::vec2 At(glm::vec2 units) const { return origin + right * units.x + down * units.y; }
    /// Returns the length of a unit in pixels, on both axes.
    glm::vec2 Scale() const;
    /// Moves the edges of a rectangle of this size to whole pixels, so that they are sharp. Does nothing if the
    /// rectangle is rotated or flipped. Don't use this for objects that move slowly, since they would jump.
    Placement OnWholePixels(glm::vec2 size) const;
};

struct PictureStyle {
    Color color;
    bool greyscale = false;
    Blend blend = Blend::Normal;
};

/// These fill a rectangle whose size is in units.
namespace drawing {

/// Draws a colour without a picture.
void Plain(const Placement& placement, glm::vec2 size, const Color& color);

/// Stretches the picture over the whole rectangle.
void Stretched(const Picture& picture, const Placement& placement, glm::vec2 size, const PictureStyle& style = {});

/// Corners keep their size, edges are stretched in one direction, and the middle in both. If the rectangle is too small
/// for the corners, they all shrink. `borderScale` makes the borders larger or smaller.
void Sliced(const Picture& picture, const Placement& placement, glm::vec2 size, const PictureStyle& style = {},
            float borderScale = 1);

/// Repeats the picture at its own size, beginning in the upper left corner. `offset` is in units.
void Tiled(const Picture& picture, const Placement& placement, glm::vec2 size, const PictureStyle& style = {},
           glm::vec2 offset = {0, 0});

enum class FillMethod { Horizontal, Vertical, Radial };

/// Draws only a share of the picture, from 0 to 1: from the left, from the bottom, or clockwise from the top. If
/// reversed: from the right, from the top, or counter-clockwise.
void Filled(const Picture& picture, const Placement& placement, glm::vec2 size, FillMethod method, float amount,
            bool reversed = false, const PictureStyle& style = {});

} // namespace drawing

} // namespace engine
