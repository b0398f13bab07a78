#pragma once

#include "engine/drawing/Picture.h"
#include "engine/text/TextBlock.h"
#include "engine/values/Color.h"

#include <map>
#include <string>

namespace engine {

class Fields;

/// A named text style, such as "title".
struct TextStyle {
    std::string font = "text";
    float size = 38;
    TextWrap wrap = TextWrap::Late;
    void Describe(Fields& f);
};

/// The game's visual style, read from "look.json". It gives names to colours, fonts and text styles, so that layouts
/// can contain `color="accent"`.
class Look {
public:
    /// These throw if there is no style or colour with that name.
    static const TextStyle& Style(const std::string& name);
    static Color ColorNamed(const std::string& name);
    /// Returns the size below which texts usually don't shrink to fit. A layout can set another limit for its text.
    static float SmallestText();
    /// Returns the colour that `<style=name>` gives to a part of a text.
    static Color InlineStyle(const std::string& name);
    /// Returns the path of a font's file in "resources/". A name that "look.json" doesn't list is itself the path.
    static std::string FontFile(const std::string& name);
    /// Returns the picture for `<sprite=n>`, which is empty if there is none.
    static const Picture& TextIcon(int number);

    void Describe(Fields& f);

private:
    static const Look& Shared();

    std::map<std::string, Color> colors;
    std::map<std::string, std::string> fonts, inlineStyles;
    std::map<std::string, TextStyle> type;
    std::map<int, Picture> textIcons;
    float smallestText = 0;
};

} // namespace engine
