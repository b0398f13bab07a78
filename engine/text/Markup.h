#pragma once

#include "engine/values/Color.h"

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

/// What tags change about a part of a text.
struct LetterStyle {
    std::optional<Color> color;
    std::string font; ///< Empty: the text's own.
    float scale = 1;  ///< Of the text's size.
    float size = 0;   ///< In units, instead of the text's size, when above 0.
    bool bold = false, italic = false, struck = false, unbroken = false;
    int sprite = -1; ///< Stands in place of the letter.
    int link = -1;   ///< Index in `Markup::links`.
    bool operator==(const LetterStyle&) const = default;
};

/// A text without its tags, and what they said:
/// `<color=#fc0>` (or a colour's name), `<size=40>` or `<size=80%>`, `<b>`, `<i>`, `<s>`, `<sprite=0>`, `<link=...>`,
/// `<font=display>`, `<style=Green>` (named in "look.json"), `<nobr>` and `<br>`. Whatever else stands between angle
/// brackets is shown as it is.
struct Markup {
    struct Run {
        int begin = 0, end = 0;
        LetterStyle style;
    };
    static constexpr char32_t spriteLetter = 0xfffc;

    std::u32string letters;
    std::vector<Run> runs; ///< Cover all letters.
    std::vector<std::string> links;

    /// Without tags, the text is one run.
    static Markup Read(std::string_view text, bool tags = true);
    /// Keeps a text as it is when it becomes part of one with tags: for the name of a stranger inside a sentence.
    static std::string Escape(std::string text);
};

} // namespace engine
