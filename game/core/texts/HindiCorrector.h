#pragma once

#include <string>
#include <string_view>
#include <vector>

/// Writes Hindi for fonts that can't build its letter clusters themselves: known sequences become the ready-made glyphs
/// that such a font keeps in its private area, and the short I moves before the letter it is spoken after. The fonts
/// that come with the game don't need it.
class HindiCorrector {
public:
    /// The font's own list of replacements, which are applied in its order: a JSON list of pairs of texts.
    explicit HindiCorrector(std::string_view glyphTable);

    std::string Correct(std::string text) const;

private:
    std::vector<std::pair<std::string, std::string>> gsub;
};
