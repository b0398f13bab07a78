#include "engine/world/SpriteRenderer.h"

#include "engine/drawing/PictureDrawing.h"

namespace engine {

static const Registered<SpriteRenderer> registered;

void SpriteRenderer::Describe(Fields& f) {
    Drawable::Describe(f);
    f("picture", picture)("color", color)("size", size)("flipX", flipX)("flipY", flipY)("greyscale", greyscale);
    f("facesCamera", facesCamera);
}

glm::vec2 SpriteRenderer::Size() const { return size != glm::vec2(0) ? size : picture.Size() / pictureUnitsPerUnit; }

void SpriteRenderer::Draw(const View& view) {
    if (picture.IsEmpty() || color.a <= 0) return;
    const glm::vec2 units = Size() * pictureUnitsPerUnit;
    Placement placement = PlaceRectangle(view, units, facesCamera);
    if (flipX) placement = {placement.At({units.x, 0}), -placement.right, placement.down};
    if (flipY) placement = {placement.At({0, units.y}), placement.right, -placement.down};
    const PictureStyle style{.color = color, .greyscale = greyscale};
    if (size != glm::vec2(0)) drawing::Sliced(picture, placement, units, style);
    else drawing::Stretched(picture, placement, units, style);
}

Motion AlphaTo(SpriteRenderer& sprite, float alpha, float seconds) {
    return Motion::Of(
        sprite, alpha, seconds, [](const SpriteRenderer& s) { return s.color.a; },
        [](SpriteRenderer& s, float value) { s.color.a = value; });
}
Motion ColorTo(SpriteRenderer& sprite, const Color& color, float seconds) {
    return Motion::Of(
        sprite, color, seconds, [](const SpriteRenderer& s) { return s.color; },
        [](SpriteRenderer& s, const Color& value) { s.color = value; });
}

} // namespace engine
