#pragma once

#include "engine/drawing/PictureDrawing.h"
#include "engine/world/Drawable.h"

namespace engine {

/// A picture in the world, around the object's origin. It lies in the object's x-y plane: turned by (90, 0, 0) it lies
/// flat on the x-z plane.
class SpriteRenderer : public Drawable {
public:
    Picture picture;
    Color color;
    glm::vec2 size{0}; ///< In units; 0 is the picture's own, a hundredth of what its author drew. Sliced pictures keep
                       ///< their borders.
    glm::vec2 pivot{0.5f};             ///< The point that lies at the origin, from (0, 0), the lower left, to (1, 1).
    bool flipX = false, flipY = false; ///< About the pivot.
    /// The share that is shown, for bars and cooldowns. A sliced bar gets shorter and keeps both its ends.
    float fillAmount = 1;
    drawing::FillMethod fillMethod = drawing::FillMethod::Horizontal;
    bool fillReversed = false;
    Blend blend = Blend::Normal;
    bool greyscale = false;
    bool facesCamera = false; ///< Upright on the screen, however the object is turned.

    /// In units, without the object's scale.
    glm::vec2 Size() const;

    void Describe(Fields& f) override;
    void Draw(const View& view) override;

private:
    glm::vec2 lastCorner{0}; // on the screen
};

} // namespace engine
