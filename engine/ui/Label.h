#pragma once

#include "engine/text/GlyphRun.h"
#include "engine/text/TextBlock.h"
#include "engine/ui/Anchor.h"
#include "engine/ui/Graphic.h"

namespace engine {

/// A text on the screen, in any of the game's languages, with the tags that `Markup` supports. Its layout is cached.
class Label : public Graphic {
public:
    Label() { touchable = false; }

    /// The icons that `<sprite=n>` shows in this label instead of the general ones: `icons='{"0": "Icons/trophy"}'`.
    IconSheet icons;

    const std::string& Text() const { return text; }
    void SetText(std::string newText);
    /// Shows the text as it is, including anything that looks like a tag. Use it for text written by other players.
    void SetPlainText(std::string newText);

    /// Applies one of the text styles in "look.json", such as "title": its font, size and line wrapping.
    void SetStyle(const std::string& name);
    void SetFont(const std::string& name);
    const std::string& FontName() const { return font; }
    void SetFontSize(float units);
    float FontSize() const { return fontSize; }
    void SetOutline(float width, const Color& outlineColor);

    /// Returns the text without tags, as the player reads it.
    std::string VisibleText() const;
    /// Returns the text with its current line breaks. Its coordinates start at the upper left corner of `TextArea`.
    const TextBlock& Block() const;
    /// Returns the area of the lines, which is as wide as the label, in the label's own coordinates.
    engine::Rect TextArea() const;
    /// Returns the target of the `<link>` at this point of the screen, or nothing if there is none.
    std::string LinkAt(glm::vec2 screen) const;

    void Draw(const Placement& placement, glm::vec2 size, const Color& tint) override;
    LayoutSize WantedSize(int axis) const override;
    void Describe(Fields& f) override;
    void OnFieldsChanged() override;

private:
    void Changed();
    /// Discards the layout if the language has changed, since the same text may then need other glyphs.
    void FollowLanguage() const;
    TextFormat Format(glm::vec2 room) const;

    std::string text;
    bool markup = true;
    std::string style, font = "text";
    float fontSize = 38;
    float minFontSize = 0; ///< If 0, derived from `fontSize` and `Look::SmallestText`.
    TextWrap wrap = TextWrap::Words;
    Anchor align;
    float lineSpacing = 1;
    float outline = 0;
    Color outlineColor{0, 0, 0, 1}, shadowColor{0, 0, 0, 1};
    glm::vec2 shadow{0}; ///< x points right, y down.

    std::array<float, 5> seenMeasures{}; // values that affect the line layout, at the last `OnFieldsChanged`
    mutable TextBlock block;
    mutable glm::vec2 blockRoom{-1};
    mutable unsigned language = 0; // `Font::LanguageVersion` for the cached block and size
    // For each axis, the wanted length, and the width for which it was calculated.
    mutable glm::vec2 wanted{0}, wantedFor{-1};
    mutable GlyphRun run;
};

} // namespace engine
