#include "engine/world/SpriteRenderer.h"

#include "engine/drawing/PictureDrawing.h"

namespace engine {

static const Registered<SpriteRenderer> registeredSpriteRenderer;

void SpriteRenderer::Describe(Fields& f) {
    Drawable::Describe(f);
    f("picture", picture)("color", color)("size", size)("flipX", flipX)("flipY", flipY)("greyscale", greyscale);
    f("facesCamera", facesCamera)("pivot", pivot)("blend", blend);
    f("fillAmount", fillAmount)("fillMethod", fillMethod)("fillReversed", fillReversed);
}

glm::vec2 SpriteRenderer::Size() const { return size != glm::vec2(0) ? size : picture.Size() / pictureUnitsPerUnit; }

void SpriteRenderer::Draw(const View& view) {
    if (picture.IsEmpty() || color.a <= 0 || !(fillAmount > 0)) return;
    glm::vec2 units = Size() * pictureUnitsPerUnit;
    const glm::vec2 flippedPivot(flipX ? 1 - pivot.x : pivot.x, flipY ? 1 - pivot.y : pivot.y);
    Placement placement = PlaceRectangle(view, units, facesCamera, flippedPivot);
    // Sprites that stand still are aligned to whole pixels and look sharp. Slowly moving ones would jitter.
    if (std::exchange(lastCorner, placement.origin) == placement.origin) placement = placement.OnWholePixels(units);
    if (flipX) placement = {placement.At({units.x, 0}), -placement.right, placement.down};
    if (flipY) placement = {placement.At({0, units.y}), placement.right, -placement.down};
    const PictureStyle style{color, greyscale, blend};
    const bool isSliced = size != glm::vec2(0) && picture.Border() != glm::vec4(0);
    if (fillAmount < 1) {
        if (!isSliced || fillMethod == drawing::FillMethod::Radial)
            return drawing::Filled(picture, placement, units, fillMethod, fillAmount, fillReversed, style);
        const int axis = fillMethod == drawing::FillMethod::Horizontal ? 0 : 1;
        glm::vec2 missing(0);
        missing[axis] = units[axis] * (1 - fillAmount);
        if (fillReversed == (axis == 0)) placement.origin = placement.At(missing);
        units -= missing;
    }
    if (isSliced) drawing::Sliced(picture, placement, units, style);
    else drawing::Stretched(picture, placement, units, style);
}

} // namespace engine
