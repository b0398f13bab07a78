#pragma once

#include <string>
#include <string_view>
#include <vector>

/// Adapts Hindi texts to fonts that can't build letter clusters themselves. Known sequences become the ready-made
/// glyphs in the font's private area, and the short I moves in front of the letter that it is spoken after. The fonts
/// that come with the game don't need this.
class HindiCorrector {
public:
    /// `glyphTable` is the font's list of replacements, in the order of their use: a JSON list of pairs of texts.
    explicit HindiCorrector(std::string_view glyphTable);

    std::string Correct(std::string text) const;

private:
    std::vector<std::pair<std::string, std::string>> gsub;
};
