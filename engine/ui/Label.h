#pragma once

#include "engine/text/TextBlock.h"
#include "engine/text/TextStyle.h"
#include "engine/ui/Graphic.h"

namespace engine {

/// A text on the screen, in any of the game's languages, with the tags that `Markup` knows. It is laid out once and kept.
class Label : public Graphic {
public:
    Label() { touchable = false; }

    const std::string& Text() const { return text; }
    void SetText(std::string newText);
    /// Shows it as it is, tags and all: for whatever other players wrote.
    void SetPlainText(std::string newText);

    void SetStyle(const std::string& name); ///< One of the game's, such as "title": font and size.
    void SetSize(float units);
    float FontSize() const { return size; }
    void SetAlign(TextAlign newAlign);

    /// The words without tags, as a player reads them.
    std::string VisibleText() const;
    /// The size of the type after shrinking.
    float ShownFontSize() const;
    /// The lines as they are broken now.
    const TextBlock& Lines() const;
    /// What the `<link>` under this place of the screen names; empty when there is none.
    std::string LinkAt(glm::vec2 screen) const;

    void Draw(const Placement& placement, glm::vec2 size, const Color& tint) override;
    LayoutSize WantedSize(int axis) const override;
    void OnRectChanged() override;
    void Describe(Fields& f) override;

private:
    void Changed();

    std::string text;
    bool markup = true;
    std::string style, font = "text";
    float size = 38;
    float minSize = 0;      ///< Shrinks down to this before it overflows. 0: to 70 % of its size.
    bool wrap = true;
    TextAlign align = TextAlign::Center;
    TextAnchor anchor = TextAnchor::Middle;
    float lineSpacing = 1;
    Color outlineColor, shadowColor;
    float outline = 0;      ///< Width around the letters, in units.
    glm::vec2 shadow{0};    ///< Where the shadow falls, in units, y up.

    mutable TextBlock block;
    mutable bool stale = true;
    mutable GlyphRun run;
};

} // namespace engine
