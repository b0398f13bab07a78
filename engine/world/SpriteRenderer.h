#pragma once

#include "engine/drawing/PictureDrawing.h"
#include "engine/world/Drawable.h"

namespace engine {

/// A picture in the world, around the object's origin. It lies in the object's x-y plane. With the angles (90, 0, 0),
/// it lies flat on the x-z plane.
class SpriteRenderer : public Drawable {
public:
    Picture picture;
    Color color;
    /// In units. If 0, the picture has its own size: 100 of its units are one unit of the world. Otherwise, sliced
    /// pictures keep the size of their borders.
    glm::vec2 size{0};
    /// The point of the picture that is at the object's origin, from (0, 0) for the lower left corner to (1, 1).
    glm::vec2 pivot{0.5f};
    bool flipX = false, flipY = false; ///< If true, mirrored at the pivot.
    /// The share that is visible, for bars and cooldowns. A sliced bar gets shorter, but keeps both ends.
    float fillAmount = 1;
    drawing::FillMethod fillMethod = drawing::FillMethod::Horizontal;
    bool fillReversed = false;
    Blend blend = Blend::Normal;
    bool greyscale = false;
    bool facesCamera = false; ///< If true, upright on the screen, however the object is rotated.

    /// Returns the size in units, without the object's scale.
    glm::vec2 Size() const;

    void Describe(Fields& f) override;
    void Draw(const View& view) override;

private:
    glm::vec2 lastCorner{0}; // position on the screen when the sprite was last drawn
};

} // namespace engine
