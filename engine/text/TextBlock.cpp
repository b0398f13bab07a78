/*
 * Lays out a `Markup` as lines of positioned glyphs. `Shaper` first turns the letters into items
 * at full size. `Broken` then groups these items into lines for one scale and width, which can be
 * repeated cheaply because the items don't change. The constructor tries such layouts until one
 * fits the room or the limits are reached, then writes `glyphs` and `lines`, which the caret,
 * touch and link queries read. Items and glyphs have the same order and indices, so a span of
 * items is also a line's range of glyphs.
 */
#include "engine/text/TextBlock.h"

#include "engine/text/Font.h"
#include "engine/text/Unicode.h"

#include <cmath>

namespace engine {
namespace {

constexpr float plainLineHeight = 1.3f; // as a share of the type size
constexpr float spriteSize = 1.15f;
// In units. Absorbs rounding errors, so that a line exactly as wide as the room doesn't break.
constexpr float tolerance = 0.01f;
constexpr std::u32string_view stops = U"，。！？：；";

struct Item {
    TextBlock::Glyph glyph; // here, `pen` is an offset from the glyph's place in its line
    float height = 0;       // height of the line that it needs
    bool endsLine = false, isSpace = false;
    bool canStartLine = false; // whether the line may break before it
    bool isAfterStop = false;  // whether it follows punctuation, the best place for a break in Chinese
    bool startsCluster = false;
};

/// Converts letters into glyphs at full size. The result doesn't depend on where lines break.
class Shaper {
public:
    Shaper(const Markup& markup, const TextFormat& format) : markup(markup), format(format) {}
    std::vector<Item> items;

    // Cuts each run into the longest stretches that have one script and one font face, and shapes
    // each stretch in a single call. Sprites and line breaks become items without shaping.
    void Shape() {
        const std::u32string& letters = markup.letters;
        for (int number = 0; number < static_cast<int>(markup.runs.size()); ++number) {
            const Markup::Run& run = markup.runs[number];
            for (int begin = run.begin; begin < run.end;) {
                const char32_t first = letters[begin];
                if (run.style.sprite >= 0 || first == '\n') {
                    AddSpecial(begin++, number);
                    continue;
                }
                const FontFace& face = FaceOf(begin, run.style);
                int script = unicode::ScriptOf(first);
                int end = begin + 1;
                for (; end < run.end && letters[end] != '\n'; ++end) {
                    const int next = unicode::ScriptOf(letters[end]);
                    // Characters of script 0 join whatever surrounds them. In "a, б" the comma and
                    // space stay with the Latin "a", and a new stretch starts at the Cyrillic
                    // letter. A stretch that begins with script 0 takes the script of its first
                    // real letter.
                    if (next != 0 && script != 0 && next != script) break;
                    // A mark stays with its letter if the current face has it, even if `FaceOf`
                    // prefers another face, because a mark that is shaped apart from its letter
                    // can't be placed on it.
                    if (&FaceOf(end, run.style) != &face && !(unicode::IsMark(letters[end]) && face.Has(letters[end])))
                        break;
                    if (next != 0) script = next;
                }
                AddText(begin, end, face, number);
                begin = end;
            }
        }
    }

private:
    const Font& FontOf(const LetterStyle& style) const {
        if (!style.font.empty()) return Font::Named(style.font);
        return Font::Named(style.bold ? "display" : format.font);
    }
    const FontFace& FaceOf(int letter, const LetterStyle& style) const {
        return FontOf(style).FaceFor(markup.letters[letter]);
    }
    float SizeOf(const LetterStyle& style) const { return (style.size > 0 ? style.size : format.size) * style.scale; }

    bool CanBreakBefore(int letter, const LetterStyle& style) const {
        return letter > 0 && !style.unbroken &&
               unicode::CanBreakBetween(markup.letters[letter - 1], markup.letters[letter]);
    }

    void AddSpecial(int letter, int run) {
        const LetterStyle& style = markup.runs[run].style;
        Item item;
        // The null face tells sprites and line breaks from text. A line break keeps an advance of
        // 0 but has a height, so an empty line is as high as the style at that place demands.
        item.glyph = {nullptr, 0, {0, 0}, 0, SizeOf(style), letter, run};
        item.height = item.glyph.size * plainLineHeight;
        item.startsCluster = true;
        if (style.sprite >= 0) {
            item.glyph.advance = item.glyph.size * spriteSize;
            item.canStartLine = CanBreakBefore(letter, style);
        } else {
            item.endsLine = true;
        }
        items.push_back(item);
    }

    void AddText(int begin, int end, const FontFace& face, int run) {
        const LetterStyle& style = markup.runs[run].style;
        const float size = SizeOf(style);
        shaped.clear();
        face.Shape(markup.letters, begin, end, Font::Language(), shaped);
        int lastLetter = -1;
        for (const ShapedGlyph& glyph : shaped) {
            const char32_t letter = markup.letters[glyph.letter];
            Item item;
            const glm::vec2 offset(glyph.x, -glyph.y);
            item.glyph = {&face, glyph.id, offset * size, glyph.advance * size, size, glyph.letter, run};
            // Indian, Arabic and Thai letters have signs above and below them, and need the line height of their font.
            const bool tall = letter >= 0x590 && letter < 0x1100;
            item.height = size * (tall ? std::max(plainLineHeight, face.Ascent() + face.Descent()) : plainLineHeight);
            item.isSpace = unicode::IsSpace(letter);
            // Several glyphs in a row can come from one letter. Only the first of them may start a
            // line, which keeps the parts of a letter together.
            item.startsCluster = glyph.letter != lastLetter;
            item.canStartLine = item.startsCluster && CanBreakBefore(glyph.letter, style);
            // `canStartLine` implies that there is a letter before this one, so the index can't
            // fall below 0.
            item.isAfterStop = item.canStartLine && stops.find(markup.letters[glyph.letter - 1]) != stops.npos;
            lastLetter = glyph.letter;
            items.push_back(item);
        }
    }

    const Markup& markup;
    const TextFormat& format;
    std::vector<ShapedGlyph> shaped;
};

struct Span {
    int first = 0, end = 0;
    float width = 0, height = 0;
};

/// Breaks glyphs into lines at a certain scale.
struct Broken {
    std::vector<Span> spans;
    float width = 0, height = 0;
    bool brokeWord = false;

    // `room` can be narrower than `format.room.x`, which the constructor uses to balance lines.
    // Without `wrap`, lines end only at line breaks.
    Broken(const std::vector<Item>& items, float scale, float room, bool wrap, const TextFormat& format) {
        const int count = static_cast<int>(items.size());
        int first = 0, goodBreak = -1;
        float x = 0;
        for (int i = 0; i < count; ++i) {
            const Item& item = items[i];
            if (item.canStartLine && i > first) goodBreak = i;
            // Spaces may hang over the edge, and `i > first` gives each line at least one item, so
            // the loop always advances. With a room of 100, letters 20 wide and spaces 10 wide,
            // "aaa bbb" overflows at the second b (90 + 20). The line then ends at `goodBreak`,
            // before the first b, and the loop measures again from there.
            if (wrap && !item.isSpace && !item.endsLine && i > first &&
                x + item.glyph.advance * scale > room + tolerance) {
                int next = goodBreak > first ? goodBreak : i;
                // The line has no permitted break, so the word is split here, or further back
                // where a letter's glyphs begin. The constructor treats such a layout as one that
                // doesn't fit.
                if (goodBreak <= first) {
                    while (next > first + 1 && !items[next].startsCluster) --next;
                    brokeWord = true;
                }
                Add(items, first, next, scale);
                first = next;
                i = next - 1;
                x = 0;
                goodBreak = -1;
                continue;
            }
            x += item.glyph.advance * scale;
            if (item.endsLine) {
                Add(items, first, i + 1, scale);
                first = i + 1;
                x = 0;
                goodBreak = -1;
            }
        }
        // Besides the remaining items, this adds an empty line for an empty text or after a final
        // line break, so there is always at least one span. An empty span has no height of its own
        // and gets the format's below.
        if (first < count || spans.empty() || items.back().endsLine) Add(items, first, count, scale);
        EndLinesAtStops(items, scale, format.room.x);
        for (Span& span : spans) {
            if (span.height == 0) span.height = format.size * plainLineHeight * scale;
            width = std::max(width, span.width);
            // Spacing applies between lines, not after the last one: three lines of 52 with a
            // spacing of 1.2 are 62.4 + 62.4 + 52 = 176.8 high.
            height += span.height * (&span == &spans.back() ? 1 : format.lineSpacing);
        }
    }

    /// Returns whether a paragraph of several lines ends on a short one.
    bool EndsOnShortLine(const std::vector<Item>& items) const {
        // Only lines that continue a wrapped paragraph count, so a short paragraph on a single
        // line is fine. With a width of 300, a last line below 100 is short.
        for (std::size_t i = 1; i < spans.size(); ++i) {
            const bool continues = !items[spans[i].first - 1].endsLine;
            const bool isLast = i + 1 == spans.size() || items[spans[i].end - 1].endsLine;
            if (continues && isLast && spans[i].width < width / 3) return true;
        }
        return false;
    }

private:
    /// Chinese text doesn't show where words end, but punctuation does. So this moves each line break to the nearest
    /// punctuation mark, if both lines still fit and are of similar length.
    void EndLinesAtStops(const std::vector<Item>& items, float scale, float room) {
        for (std::size_t i = spans.size() - 1; i > 0; --i) {
            const Span above = spans[i - 1], below = spans[i];
            // Breaks that the text itself demands stay. This test must come first: after a final
            // line break, `below` is empty and its `first` lies past the end of `items`.
            if (items[above.end - 1].endsLine || items[below.first].isAfterStop) continue;
            int distance = below.end - above.first;
            for (int next = above.first + 1; next < below.end; ++next) {
                if (!items[next].isAfterStop || std::abs(next - below.first) >= distance) continue;
                const Span before = Measure(items, above.first, next, scale);
                const Span after = Measure(items, next, below.end, scale);
                const auto [less, more] = std::minmax(before.width, after.width);
                // The shorter line must have at least 40% of the longer one's width: 200 and 90
                // pass, 200 and 70 don't. `distance` shrinks only when a break is accepted, so a
                // rejected mark doesn't hide one further away.
                if (more > room + tolerance || less < 0.4f * more) continue;
                distance = std::abs(next - below.first);
                spans[i - 1] = before;
                spans[i] = after;
            }
        }
    }

    void Add(const std::vector<Item>& items, int first, int end, float scale) {
        spans.push_back(Measure(items, first, end, scale));
    }

    static Span Measure(const std::vector<Item>& items, int first, int end, float scale) {
        Span span{first, end};
        float x = 0;
        for (int i = first; i < end; ++i) {
            x += items[i].glyph.advance * scale;
            if (!items[i].isSpace) span.width = x; // spaces at the end of a line are invisible
            span.height = std::max(span.height, items[i].height * scale);
        }
        return span;
    }
};

} // namespace

TextBlock::TextBlock(Markup source, const TextFormat& format) : markup(std::move(source)) {
    Shaper shaper(markup, format);
    shaper.Shape();
    const std::vector<Item>& items = shaper.items;
    const auto broken = [&](float at, bool wrap) { return Broken(items, at, format.room.x, wrap, format); };
    const auto fits = [&](const Broken& tried) {
        return !tried.brokeWord && tried.width <= format.room.x + tolerance &&
               tried.height <= format.room.y + tolerance;
    };

    // The smallest scale allowed: a size of 40 with a minimum of 20 gives 0.5. The clamp keeps a
    // minimum above the size from enlarging the text, and a size of 0 from being a divisor.
    const float smallest = format.size > 0 ? std::clamp(format.minSize / format.size, 0.01f, 1.0f) : 1.0f;
    bool wrap = format.wrap == TextWrap::Words;
    Broken best = broken(1, wrap);
    if (!wrap && !fits(best)) {
        // Without wrapping, width and height grow in proportion to the scale, so a division finds
        // it: 400 units in a room of 300 give 0.75. If `smallest` is 0.8, `Late` then goes back to
        // full size and wraps, while `Never` stays at 0.8 and may overflow.
        scale =
            std::min({1.0f, format.room.x / std::max(best.width, 0.01f), format.room.y / std::max(best.height, 0.01f)});
        wrap = format.wrap == TextWrap::Late && scale < smallest;
        scale = wrap ? 1 : std::max(scale, smallest);
        best = broken(scale, wrap);
    }
    if (wrap && smallest < 1 && !fits(best)) {
        // A word that is split in two is harder to read than one that is too small.
        const bool needsLess = broken(smallest, true).brokeWord && !broken(smallest / 2, true).brokeWord;
        float low = needsLess ? smallest / 2 : smallest, high = 1;
        // Wrapping changes with the scale, so the scale is searched by halving the range. `high`
        // is known not to fit. `low` moves only to scales that fit, and if none does, the text
        // keeps the lower limit and may overflow. Seven steps narrow a range of 0.5 to about
        // 0.004.
        for (int step = 0; step < 7; ++step) {
            const float middle = (low + high) / 2;
            (fits(broken(middle, true)) ? low : high) = middle;
        }
        scale = low;
        best = broken(scale, true);
    }
    if (best.EndsOnShortLine(items)) {
        // A single short word looks lost below the other lines. Keep the number of lines, but make them similarly long.
        float tooNarrow = best.width / 2, enough = best.width;
        // Looks for the narrowest width that keeps the number of lines and splits no word. For a
        // width of 300, the range from 150 to 300 shrinks to about 2.3 units. Wrapping is already
        // on here, since only wrapped text has continued lines.
        for (int step = 0; step < 6; ++step) {
            const float middle = (tooNarrow + enough) / 2;
            const Broken tried(items, scale, middle, true, format);
            (tried.spans.size() == best.spans.size() && !tried.brokeWord ? enough : tooNarrow) = middle;
        }
        best = Broken(items, scale, enough, true, format);
    }

    const float width = std::isfinite(format.room.x) ? format.room.x : best.width;
    const float capHeight = Font::Named(format.font).Main().CapHeight();
    size = {best.width, best.height};
    glyphs.reserve(items.size());
    float top = 0;
    for (const Span& span : best.spans) {
        Line line;
        line.firstGlyph = span.first;
        line.endGlyph = span.end;
        // Each line starts at the letter where the last one ended, so the lines cover all letters,
        // including those without a glyph of their own.
        line.firstLetter = lines.empty() ? 0 : lines.back().endLetter;
        line.endLetter = span.end < static_cast<int>(items.size()) ? items[span.end].glyph.letter
                                                                   : static_cast<int>(markup.letters.size());
        line.width = span.width;
        line.left = (width - span.width) * format.align;
        line.top = top;
        line.bottom = top + span.height;
        // Centre capitals vertically in their line, since that makes the text of a button look centred.
        line.baseline = top + (span.height + capHeight * format.size * scale) / 2;
        float x = line.left;
        for (int i = span.first; i < span.end; ++i) {
            Glyph glyph = items[i].glyph;
            // Turns the offset within the line into a position in the block. It must use `x`
            // before this glyph's advance is added.
            glyph.pen = glm::vec2(x, line.baseline) + glyph.pen * scale;
            glyph.advance *= scale;
            glyph.size *= scale;
            x += glyph.advance;
            glyphs.push_back(glyph);
        }
        top += span.height * format.lineSpacing;
        lines.push_back(line);
    }
}

// A letter at the end of a wrapped line belongs to the next line, so the caret goes to that line's
// start. An index past the text gives the end of the last line.
float TextBlock::CaretAt(int letter) const {
    if (lines.empty()) return 0;
    std::size_t at = 0;
    while (at + 1 < lines.size() && letter >= lines[at].endLetter) ++at;
    const Line& line = lines[at];
    float x = line.left;
    for (int i = line.firstGlyph; i < line.endGlyph && glyphs[i].letter < letter; ++i)
        x = glyphs[i].pen.x + glyphs[i].advance;
    return x;
}

// Points above or below the text count for the first or last line. The middle of a glyph decides:
// if it starts at 10 and is 20 wide, a touch at 18 gives its letter, and one at 22 moves on.
int TextBlock::LetterAt(glm::vec2 place) const {
    if (lines.empty()) return 0;
    std::size_t at = 0;
    while (at + 1 < lines.size() && place.y >= lines[at].bottom) ++at;
    const Line& line = lines[at];
    for (int i = line.firstGlyph; i < line.endGlyph; ++i)
        if (place.x < glyphs[i].pen.x + glyphs[i].advance / 2) return glyphs[i].letter;
    // Right of "ab" in "ab\ncd" this gives 2, before the line break. `endLetter` is 3, which
    // `CaretAt` would place on the next line.
    const bool closed = line.endLetter > line.firstLetter && markup.letters[line.endLetter - 1] == '\n';
    return line.endLetter - (closed ? 1 : 0);
}

// Unlike `LetterAt`, this doesn't pick the nearest line or glyph: a point outside all glyphs gives
// -1. So does a glyph whose run has no link.
int TextBlock::LinkAt(glm::vec2 place) const {
    for (const Line& line : lines) {
        if (place.y < line.top || place.y > line.bottom) continue;
        for (int i = line.firstGlyph; i < line.endGlyph; ++i)
            if (place.x >= glyphs[i].pen.x && place.x <= glyphs[i].pen.x + glyphs[i].advance)
                return markup.runs[glyphs[i].run].style.link;
    }
    return -1;
}

} // namespace engine
