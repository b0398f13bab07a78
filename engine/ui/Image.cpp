/*
 * Draws a picture in the way that `kind` selects, or a plain area if there is no picture. It also
 * reports the picture's size to layouts, and asks for a new arrangement when the picture is
 * replaced, be it by the setter or by a direct write to the field.
 */
#include "engine/ui/Image.h"

#include <algorithm>

namespace engine {

static const Registered<Image> registeredImage;

void Image::Describe(Fields& f) {
    constexpr float unnamed = -1;
    const float alpha = color.a;
    // A marker: if the alpha is still -1 after reading, no colour was given and the old alpha
    // returns. Otherwise the image counts as plain, which the `plain` field read next can
    // override.
    if (f.Reading()) color.a = unnamed;
    Graphic::Describe(f);
    if (color.a == unnamed) color.a = alpha;
    else if (f.Reading()) plain = true;
    f("plain", plain)("blend", blend);
    f("picture", picture)("kind", kind)("preserveAspect", preserveAspect)("greyscale", greyscale);
    f("borderScale", borderScale);
    f("fillMethod", fillMethod)("fillAmount", fillAmount)("fillReversed", fillReversed);
    f("tileOffset", tileOffset);
}

void Image::OnFieldsChanged() {
    if (picture == seenPicture) return;
    seenPicture = picture;
    WantedSizeChanged();
}

void Image::SetPicture(Picture newPicture) {
    if (picture == newPicture) return;
    picture = std::move(newPicture);
    WantedSizeChanged();
}

LayoutSize Image::WantedSize(int axis) const {
    // A stretchable picture has no size of its own.
    if (picture.IsEmpty() || picture.Border() != glm::vec4(0)) return {};
    return {0, picture.Size()[axis], 0};
}

void Image::Draw(const Placement& whole, glm::vec2 size, const Color& tint) {
    if (picture.IsEmpty()) {
        // Tests the image's own colour, because `tint` is also faded by groups.
        if (plain || color != Color{}) drawing::Plain(whole, size, tint);
        return;
    }
    Placement placement = whole;
    if (preserveAspect) {
        const glm::vec2 own = picture.Size();
        // A picture of 200 x 100 in a square of 100 gets the scale 0.5. It is drawn at 100 x 50,
        // moved down by 25. An empty size would divide by zero.
        const float scale = own.x > 0 && own.y > 0 ? std::min(size.x / own.x, size.y / own.y) : 1;
        placement.origin = whole.At((size - own * scale) * 0.5f);
        size = own * scale;
    }
    const PictureStyle style{tint, greyscale, blend};
    switch (kind) {
    case Kind::Simple: return drawing::Stretched(picture, placement, size, style);
    case Kind::Tiled: return drawing::Tiled(picture, placement, size, style, tileOffset);
    case Kind::Filled: return drawing::Filled(picture, placement, size, fillMethod, fillAmount, fillReversed, style);
    case Kind::Auto: return drawing::Sliced(picture, placement, size, style, borderScale);
    }
}

} // namespace engine
