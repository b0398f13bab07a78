#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

/// One glyph of a shaped text. Lengths are shares of the type size, with y pointing up.
struct ShapedGlyph {
    std::uint32_t id = 0;
    int letter = 0; ///< Index of the first letter that the glyph shows.
    float advance = 0, x = 0, y = 0;
};

/// How much of each pixel a glyph covers. `left` and `top` lead from the pen to the image's upper left corner, in
/// pixels, with y pointing up.
struct GlyphImage {
    int width = 0, height = 0, left = 0, top = 0;
    std::vector<std::uint8_t> coverage;
};

/// A font file. Shaping doesn't depend on the size, so that a text has the same layout on every screen.
class FontFace {
public:
    /// Loads one of the game's files, or a system file if the path is absolute. Returns nullptr if it can't be read.
    static std::unique_ptr<FontFace> Load(const std::string& path, int index = 0);
    ~FontFace();

    bool Has(char32_t letter) const;
    float Ascent() const { return ascent; }   ///< Above the baseline.
    float Descent() const { return descent; } ///< Below the baseline, as a positive number.
    float CapHeight() const { return capHeight; }

    /// Shapes the letters from `begin` to `end`, which must share a script. The rest of the text only gives context.
    void Shape(std::u32string_view text, int begin, int end, const std::string& language,
               std::vector<ShapedGlyph>& glyphs) const;
    /// Draws a glyph. `outline` is the width of the stroke around it, in pixels; the image then shows both. `shift`
    /// moves the glyph to the right by less than a pixel.
    GlyphImage Draw(std::uint32_t glyph, float pixelSize, float outline, float shift) const;

private:
    struct Impl;
    explicit FontFace(std::unique_ptr<Impl> impl);
    std::unique_ptr<Impl> impl;
    float ascent = 1, descent = 0.3f, capHeight = 0.7f;
};

} // namespace engine
