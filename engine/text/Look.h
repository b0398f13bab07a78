#pragma once

#include "engine/values/Color.h"
#include "engine/drawing/Picture.h"
#include "engine/text/TextBlock.h"

#include <map>
#include <string>

namespace engine {

class Fields;

/// A named kind of text, such as "title".
struct TextStyle {
    std::string font = "text";
    float size = 38;
    TextWrap wrap = TextWrap::Late;
    void Describe(Fields& f);
};

/// The game's visual language, as "look.json" has it: colours, fonts and kinds of text go by their names. Layouts write
/// `color="accent"`.
class Look {
public:
    /// Throws when there is none of that name.
    static const TextStyle& Style(const std::string& name);
    static Color ColorNamed(const std::string& name);
    /// No text shrinks below this size to fit.
    static float SmallestText();
    /// The colour that `<style=name>` gives to a part of a text.
    static Color InlineStyle(const std::string& name);
    /// The file of a font, below "resources/". A name that isn't listed is taken for a file.
    static std::string FontFile(const std::string& name);
    /// What `<sprite=n>` shows; empty when there is no such picture.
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
