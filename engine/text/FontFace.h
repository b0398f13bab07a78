#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

/// One glyph of a shaped text. Lengths are shares of the type size, y up.
struct ShapedGlyph {
    std::uint32_t id = 0;
    int letter = 0; ///< The first letter that it shows.
    float advance = 0, x = 0, y = 0;
};

/// How much of each pixel a glyph covers, and where its upper left corner lies from the pen, in pixels, y up.
struct GlyphImage {
    int width = 0, height = 0, left = 0, top = 0;
    std::vector<std::uint8_t> coverage;
};

/// A font file. Shaping doesn't depend on the size, so a text is laid out the same on every screen.
class FontFace {
public:
    /// From the game's files, or from the system's when the path is absolute. None when it isn't there or broken.
    static std::unique_ptr<FontFace> Load(const std::string& path, int index = 0);
    ~FontFace();

    bool Has(char32_t letter) const;
    float Ascent() const { return ascent; }   ///< Above the baseline.
    float Descent() const { return descent; } ///< Below it, positive.
    float CapHeight() const { return capHeight; }

    /// Letters from `begin` to `end`, which share a script. The others are the context.
    void Shape(std::u32string_view text, int begin, int end, const std::string& language,
               std::vector<ShapedGlyph>& glyphs) const;
    /// `outline` is the width of the stroke around it in pixels; the image then shows both. `shift` moves it right by
    /// less than a pixel.
    GlyphImage Draw(std::uint32_t glyph, float pixelSize, float outline, float shift) const;

private:
    struct Impl;
    explicit FontFace(std::unique_ptr<Impl> impl);
    std::unique_ptr<Impl> impl;
    float ascent = 1, descent = 0.3f, capHeight = 0.7f;
};

} // namespace engine
