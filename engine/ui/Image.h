#pragma once

#include "engine/drawing/Picture.h"
#include "engine/drawing/PictureDrawing.h"
#include "engine/ui/Graphic.h"

namespace engine {

/// Shows a picture, or an area of its colour when it has none. One that was given neither waits for its picture and
/// shows nothing.
class Image : public Graphic {
public:
    enum class Kind {
        Auto,   ///< The corners and edges of a picture with borders keep their size; others are simple.
        Simple, ///< Stretched over the rectangle.
        Tiled,  ///< Repeated in its own size.
        Filled  ///< Only a share of it: clocks and simple bars.
    };
    Kind kind = Kind::Auto;
    bool preserveAspect = false; ///< As large as fits, in the middle.
    bool greyscale = false;
    bool plain = false; ///< An area of its colour even when that is white. A layout that names a colour sets it.
    Blend blend = Blend::Normal;
    float borderScale = 1; ///< Draws the borders of a sliced picture larger or smaller.

    drawing::FillMethod fillMethod = drawing::FillMethod::Horizontal;
    float fillAmount = 1; ///< From 0 to 1.
    bool fillReversed = false;
    glm::vec2 tileOffset{0};

    const Picture& GetPicture() const { return picture; }
    void SetPicture(Picture newPicture);
    void SetPicture(std::string name) { SetPicture(Picture(std::move(name))); }

    void Draw(const Placement& placement, glm::vec2 size, const Color& tint) override;
    LayoutSize WantedSize(int axis) const override;
    void Describe(Fields& f) override;
    void OnFieldsChanged() override;

private:
    Picture picture;
    Picture seenPicture; // as of the last `OnFieldsChanged`
};

} // namespace engine
