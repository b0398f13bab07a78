#pragma once

#include "engine/core/Fields.h"
#include "engine/text/Markup.h"

#include <glm/vec2.hpp>
#include <limits>

namespace engine {

class FontFace;

enum class TextWrap {
    Words, ///< Breaks lines first, and shrinks the text only if it still doesn't fit.
    /// Shrinks the text first, and only breaks lines if it would become too small. For short texts.
    Late,
    Never
};

struct TextFormat {
    std::string font = "text";
    float size = 38;
    float minSize = 38; ///< The text may shrink to this size to fit, or to half of it if a word would have to be split.
    glm::vec2 room{std::numeric_limits<float>::infinity()};
    TextWrap wrap = TextWrap::Words;
    float align = 0; ///< 0 aligns lines on the left, 0.5 in the centre, and 1 on the right.
    float lineSpacing = 1;
};

/// A text that is broken into lines, with a position for each glyph. Lengths are in units, y points down from the top.
class TextBlock {
public:
    struct Glyph {
        const FontFace* face = nullptr; ///< Null for a sprite or a line break.
        std::uint32_t id = 0;
        glm::vec2 pen{0}; ///< Usually on the baseline.
        float advance = 0;
        float size = 0;
        int letter = 0;
        int run = 0; ///< Index of the markup's run, which has the colour, slant and sprite.
    };
    struct Line {
        int firstGlyph = 0, endGlyph = 0;
        int firstLetter = 0, endLetter = 0; ///< Includes the space or line break that ends the line.
        float left = 0, width = 0, top = 0, baseline = 0, bottom = 0;
    };

    TextBlock() = default;
    /// Aligns lines within the width of the room or, if that is infinite, of the widest line.
    TextBlock(Markup markup, const TextFormat& format);

    const Markup& Source() const { return markup; }
    const std::vector<Glyph>& Glyphs() const { return glyphs; }
    const std::vector<Line>& Lines() const { return lines; }
    glm::vec2 Size() const { return size; }
    float Scale() const { return scale; } ///< Below 1 if the text had to shrink.

    /// Returns the horizontal position of a caret before this letter.
    float CaretAt(int letter) const;
    /// Returns the letter before which a touch at this point puts the caret.
    int LetterAt(glm::vec2 place) const;
    /// Returns the index of the link at this point, or -1.
    int LinkAt(glm::vec2 place) const;

private:
    Markup markup;
    std::vector<Glyph> glyphs;
    std::vector<Line> lines;
    glm::vec2 size{0};
    float scale = 1;
};

} // namespace engine
