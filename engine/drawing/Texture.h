#pragma once

#include "engine/drawing/Coverage.h"

#include <memory>
#include <optional>

namespace engine {

/// Pixels as the graphics card holds them. Several textures can lie on one sheet.
struct TextureSheet {
    explicit TextureSheet(Bitmap bitmap);
    /// A clear one.
    explicit TextureSheet(glm::ivec2 size);
    /// Only onto a part that nothing has shown yet: frames are compared by the sheet's number, not by its pixels.
    void Write(glm::ivec2 at, const Bitmap& part);

    Bitmap bitmap;
    Coverage coverage;
    std::uint64_t number;               ///< No other sheet ever has it.
    std::uint64_t lastUse = 0;          ///< A frame.
    std::optional<glm::vec2> whiteSpot; ///< From 0 to 1.
    // What the card's copy lacks.
    glm::ivec2 changedFrom{0}, changedTo{0};
    struct OnCard;
    std::shared_ptr<OnCard> onCard;
};

/// What triangles are filled with: its own pixels, or a part of a sheet that it shares with others.
class Texture {
public:
    Texture(std::shared_ptr<TextureSheet> sheet, glm::ivec2 origin, glm::ivec2 size);

    glm::ivec2 Size() const { return size; }
    glm::ivec2 Origin() const { return origin; } ///< On its sheet, in pixels.

    const std::shared_ptr<TextureSheet>& Sheet() const { return sheet; }
    /// Turns a place in this texture (0 to 1) into one on its sheet.
    glm::vec2 OnSheet(glm::vec2 uv) const { return uvOrigin + uv * uvSize; }

private:
    std::shared_ptr<TextureSheet> sheet;
    glm::ivec2 origin, size;
    glm::vec2 uvOrigin, uvSize;
};

} // namespace engine
