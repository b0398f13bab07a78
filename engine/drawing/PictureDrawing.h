#pragma once

#include "engine/values/Color.h"
#include "engine/drawing/Painter.h"
#include "engine/drawing/Picture.h"

#include <glm/vec2.hpp>

namespace engine {

/// Where a rectangle of units lies on the screen: turned, scaled or flipped as its object is.
struct Placement {
    glm::vec2 origin{0};   ///< Its upper left corner in pixels.
    glm::vec2 right{1, 0}; ///< One unit to the right, in pixels.
    glm::vec2 down{0, 1};  ///< One unit down, in pixels.

    glm::vec2 At(glm::vec2 units) const { return origin + right * units.x + down * units.y; }
    /// Length of a unit in pixels, in both directions.
    glm::vec2 Scale() const;
    /// Moved by less than a pixel so that the edges of a rectangle of this size are sharp. Nothing changes when it is
    /// turned. For things that stand still; what moves slowly would jump.
    Placement OnWholePixels(glm::vec2 size) const;
};

struct PictureStyle {
    Color color;
    bool greyscale = false;
    Blend blend = Blend::Normal;
};

/// Ways to fill a rectangle of units.
namespace drawing {

/// With a colour and no picture.
void Plain(const Placement& placement, glm::vec2 size, const Color& color);

/// Stretched over the whole rectangle.
void Stretched(const Picture& picture, const Placement& placement, glm::vec2 size, const PictureStyle& style = {});

/// Corners keep their size, edges stretch in one direction, the middle in both. Corners shrink together when the
/// rectangle is too small for them. `borderScale` draws the borders larger or smaller.
void Sliced(const Picture& picture, const Placement& placement, glm::vec2 size, const PictureStyle& style = {},
            float borderScale = 1);

/// Repeated in its own size from the upper left corner on, moved by an offset in units.
void Tiled(const Picture& picture, const Placement& placement, glm::vec2 size, const PictureStyle& style = {},
           glm::vec2 offset = {0, 0});

enum class FillMethod { Horizontal, Vertical, Radial };

/// Only a share of it, 0 to 1: from the left, from the bottom, or clockwise from the top. Reversed: from the right,
/// from the top, or counter-clockwise.
void Filled(const Picture& picture, const Placement& placement, glm::vec2 size, FillMethod method, float amount,
            bool reversed = false, const PictureStyle& style = {});

} // namespace drawing

} // namespace engine
