#pragma once

#include "engine/drawing/Picture.h"
#include "engine/drawing/PictureDrawing.h"
#include "engine/ui/Graphic.h"

namespace engine {

/// Shows a picture, or a plain area of its colour if it has no picture. If neither was set, it shows nothing.
class Image : public Graphic {
public:
    enum class Kind {
        Auto,   ///< Pictures with borders keep the size of their corners; others are drawn like `Simple`.
        Simple, ///< Stretched to fill the rectangle.
        Tiled,  ///< Repeated at its own size.
        Filled  ///< Partly shown, for example as a cooldown.
    };
    Kind kind = Kind::Auto;
    bool preserveAspect = false; ///< If true, the picture is as large as fits without distortion, and centred.
    bool greyscale = false;
    /// If true, an image without a picture is visible even if it is white. Set by layouts that specify a colour.
    bool plain = false;
    Blend blend = Blend::Normal;
    float borderScale = 1; ///< Scales the borders of a sliced picture.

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
    Picture seenPicture; // the value at the last `OnFieldsChanged`
};

} // namespace engine
