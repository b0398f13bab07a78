#pragma once

#include "engine/drawing/Coverage.h"

#include <memory>
#include <optional>

namespace engine {

/// Pixels from which pictures and glyphs are drawn. One sheet can contain several textures.
struct TextureSheet {
    explicit TextureSheet(Bitmap bitmap);
    /// Creates a transparent sheet.
    explicit TextureSheet(glm::ivec2 size);
    /// Only write to parts that haven't been shown yet: frames are compared by the sheet's number, not by its pixels.
    void Write(glm::ivec2 at, const Bitmap& part);

    Bitmap bitmap;
    Coverage coverage;
    std::uint64_t number;      ///< Unique among all sheets that were ever created.
    std::uint64_t lastUse = 0; ///< A frame number.
    /// A white place on the sheet, for drawing plain colours. In texture coordinates, from 0 to 1.
    std::optional<glm::vec2> whiteSpot;
    // The part that the graphics card's copy doesn't have yet.
    glm::ivec2 changedFrom{0}, changedTo{0};
    struct OnCard;
    std::shared_ptr<OnCard> onCard;
};

/// What triangles are filled with: a sheet, or a part of one.
class Texture {
public:
    Texture(std::shared_ptr<TextureSheet> sheet, glm::ivec2 origin, glm::ivec2 size);

    glm::ivec2 Size() const { return size; }
    glm::ivec2 Origin() const { return origin; } ///< On its sheet, in pixels.

    const std::shared_ptr<TextureSheet>& Sheet() const { return sheet; }
    /// Converts texture coordinates (0 to 1) to those of the whole sheet.
    glm::vec2 OnSheet(glm::vec2 uv) const { return uvOrigin + uv * uvSize; }

private:
    std::shared_ptr<TextureSheet> sheet;
    glm::ivec2 origin, size;
    glm::vec2 uvOrigin, uvSize;
};

} // namespace engine
