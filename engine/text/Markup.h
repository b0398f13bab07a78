#pragma once

#include "engine/values/Color.h"

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

/// The style that tags give to a part of a text.
struct LetterStyle {
    std::optional<Color> color;
    std::string font; ///< Empty unless a tag has set it.
    float scale = 1;  ///< Multiplies the text's size.
    float size = 0;   ///< If above 0, replaces the text's size, in units.
    bool bold = false, italic = false, struck = false, unbroken = false;
    int sprite = -1; ///< Number of the sprite that replaces the letter, or -1.
    int link = -1;   ///< Index in `Markup::links`, or -1.
    bool operator==(const LetterStyle&) const = default;
};

/// A text without its tags, and the styles that the tags have set. The tags are `<color=#fc0>` (or a colour's name),
/// `<size=40>` or `<size=80%>`, `<b>`, `<i>`, `<s>`, `<sprite=0>`, `<link=...>`, `<font=display>`, `<style=Green>`
/// (named in "look.json"), `<nobr>` and `<br>`. Anything else in angle brackets is shown as it is.
struct Markup {
    struct Run {
        int begin = 0, end = 0;
        LetterStyle style;
    };
    static constexpr char32_t spriteLetter = 0xfffc;

    std::u32string letters;
    std::vector<Run> runs; ///< Together, they cover all letters.
    std::vector<std::string> links;

    /// Parses a text. If `tags` is false, tags are shown as text.
    static Markup Read(std::string_view text, bool tags = true);
    /// Escapes a text, such as a player's name, that becomes part of a text with tags. Anything in it that looks like a
    /// tag is then shown as it is.
    static std::string Escape(std::string text);
};

} // namespace engine
