#pragma once

#include <cstdint>
#include <glm/vec2.hpp>

namespace engine {

class FontFace;
class Texture;

/// Images of all glyphs that are on the screen, on the newest shared sheet.
class GlyphAtlas {
public:
    struct Spot {
        glm::vec2 uvMin{0}, uvMax{0};
        /// In pixels. `offset` leads from the pen to the upper left corner, with y pointing down.
        glm::vec2 offset{0}, size{0};
    };
    /// Finds or draws a glyph. `outline` is in pixels. `shift` moves it by quarters of a pixel, for small text.
    static const Spot& Find(const FontFace& face, std::uint32_t glyph, float pixelSize, float outline, int shift);
    static const Texture& Sheet();

    /// Changes whenever another sheet begins, usually because the last one is full. Spots that were found before are
    /// then invalid.
    static unsigned Age();
};

} // namespace engine
