#pragma once

#include "engine/text/GlyphRun.h"
#include "engine/text/TextBlock.h"
#include "engine/ui/Anchor.h"
#include "engine/ui/Graphic.h"

namespace engine {

/// A text on the screen, in any of the game's languages, with the tags that `Markup` knows. It is laid out once and
/// kept.
class Label : public Graphic {
public:
    Label() { touchable = false; }

    /// What `<sprite=n>` shows in this label instead of the look's icon: `icons='{"0": "Icons/trophy"}'`.
    IconSheet icons;

    const std::string& Text() const { return text; }
    void SetText(std::string newText);
    /// Shows it as it is, tags and all: for whatever other players wrote.
    void SetPlainText(std::string newText);

    /// One of the kinds of text in "look.json", such as "title". It gives the font, the size and how lines break.
    void SetStyle(const std::string& name);
    void SetFont(const std::string& name);
    const std::string& FontName() const { return font; }
    void SetFontSize(float units);
    float FontSize() const { return fontSize; }
    void SetOutline(float width, const Color& outlineColor);

    /// The words without tags, as a player reads them.
    std::string VisibleText() const;
    /// The text as it is broken into lines now. Places count from the upper left corner of `TextArea`.
    const TextBlock& Block() const;
    /// Where the lines stand in the label, in its own coordinates.
    engine::Rect TextArea() const;
    /// What the `<link>` under this place of the screen names; empty when there is none.
    std::string LinkAt(glm::vec2 screen) const;

    void Draw(const Placement& placement, glm::vec2 size, const Color& tint) override;
    LayoutSize WantedSize(int axis) const override;
    void Describe(Fields& f) override;
    void OnFieldsChanged() override;

private:
    void Changed();
    void FollowLanguage() const; ///< The same text may need other letters in another language.
    TextFormat Format(glm::vec2 room) const;

    std::string text;
    bool markup = true;
    std::string style, font = "text";
    float fontSize = 38;
    float minFontSize = 0; ///< 0: to 70 % of the size.
    TextWrap wrap = TextWrap::Words;
    Anchor align;
    float lineSpacing = 1;
    float outline = 0;
    Color outlineColor{0, 0, 0, 1}, shadowColor{0, 0, 0, 1};
    glm::vec2 shadow{0}; ///< x right, y down.

    std::array<float, 5> seenMeasures{}; // the numbers that the lines depend on, as of the last `OnFieldsChanged`
    mutable TextBlock block;
    mutable glm::vec2 blockRoom{-1};
    mutable unsigned language = 0;              // whose letters the block and the wanted size are made of
    mutable glm::vec2 wanted{0}, wantedFor{-1}; // per axis: the wanted length, and the width that it was asked for
    mutable GlyphRun run;
};

} // namespace engine
