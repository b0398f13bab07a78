#pragma once

#include <cstdint>
#include <glm/vec2.hpp>

namespace engine {

class FontFace;
class Texture;

/// Pictures of all glyphs that are on the screen, on the newest of the shared sheets.
class GlyphAtlas {
public:
    struct Spot {
        glm::vec2 uvMin{0}, uvMax{0};
        glm::vec2 offset{0}, size{0}; ///< In pixels; the offset leads from the pen to the upper left corner, y down.
    };
    /// `outline` is in pixels. `shift` is the quarter of a pixel that the pen stands on, for small type.
    static const Spot& Find(const FontFace& face, std::uint32_t glyph, float pixelSize, float outline, int shift);
    static const Texture& Sheet();

    /// Changes when the sheet was full and another one began: all spots found before are gone.
    static unsigned Age();
};

} // namespace engine
