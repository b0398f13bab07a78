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
    const glm::mat4& matrix = Transform().Matrix();
    glm::vec2 right, up;
    if (facesCamera) {
        const glm::vec3 scale = Transform().WorldScale() * view.scale;
        right = {scale.x, 0};
        up = {0, -scale.y};
    } else {
        right = view.DirectionToPixels(glm::vec3(matrix[0]));
        up = view.DirectionToPixels(glm::vec3(matrix[1]));
    }
    if (flipX) right = -right;
    if (flipY) up = -up;

    const glm::vec2 units = Size() * pictureUnitsPerUnit;
    Placement placement{.right = right / pictureUnitsPerUnit, .down = -up / pictureUnitsPerUnit};
    placement.origin = view.ToPixels(glm::vec3(matrix[3])) - placement.At(units * 0.5f);
    const PictureStyle style{.color = color, .greyscale = greyscale};
    if (size != glm::vec2(0)) drawing::Sliced(picture, placement, units, style);
    else drawing::Stretched(picture, placement, units, style);
}

} // namespace engine
