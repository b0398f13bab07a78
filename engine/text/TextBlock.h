#pragma once

#include "engine/core/Fields.h"
#include "engine/text/Markup.h"

#include <glm/vec2.hpp>
#include <limits>

namespace engine {

class FontFace;

enum class TextWrap {
    Words, ///< Breaks lines first, and shrinks when there are too many.
    Late,  ///< Shrinks first, and breaks lines when it would become too small: for titles and buttons.
    Never
};

struct TextFormat {
    std::string font = "text";
    float size = 38;
    float minSize = 38; ///< Shrinks down to this to fit.
    glm::vec2 room{std::numeric_limits<float>::infinity()};
    TextWrap wrap = TextWrap::Words;
    float align = 0; ///< 0 puts lines to the left, 0.5 in the middle, 1 to the right.
    float lineSpacing = 1;
};

/// A text that is broken into lines, with a place for each glyph. Lengths are units, y down from the upper edge.
class TextBlock {
public:
    struct Glyph {
        const FontFace* face = nullptr; ///< None for a sprite.
        std::uint32_t id = 0;
        glm::vec2 pen{0}; ///< On the baseline.
        float advance = 0;
        float size = 0;
        int letter = 0;
        int run = 0; ///< Of the markup: colour, slant, sprite.
    };
    struct Line {
        int firstGlyph = 0, endGlyph = 0;
        int firstLetter = 0, endLetter = 0; ///< With the space or line end that closes it.
        float left = 0, width = 0, top = 0, baseline = 0, bottom = 0;
    };

    TextBlock() = default;
    /// Lines are aligned in the width of the room or, when that is endless, of the widest line.
    TextBlock(Markup markup, const TextFormat& format);

    const Markup& Source() const { return markup; }
    const std::vector<Glyph>& Glyphs() const { return glyphs; }
    const std::vector<Line>& Lines() const { return lines; }
    glm::vec2 Size() const { return size; }
    float Scale() const { return scale; } ///< Below 1 when it had to shrink.

    /// Where a caret before this letter stands in its line.
    float CaretAt(int letter) const;
    /// The letter before which a touch at this place puts the caret.
    int LetterAt(glm::vec2 place) const;
    /// The link at this place, or -1.
    int LinkAt(glm::vec2 place) const;

private:
    Markup markup;
    std::vector<Glyph> glyphs;
    std::vector<Line> lines;
    glm::vec2 size{0};
    float scale = 1;
};

} // namespace engine
