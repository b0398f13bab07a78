#include "game/core/texts/HindiCorrector.h"

#include "engine/core/Json.h"
#include "engine/core/Text.h"
#include "engine/text/Unicode.h"

HindiCorrector::HindiCorrector(std::string_view glyphTable) {
    for (const auto& row : engine::FromJson<std::vector<std::vector<std::string>>>(glyphTable))
        gsub.emplace_back(row.at(0), row.at(1));
}

std::string HindiCorrector::Correct(std::string text) const {
    // Each replacement sees the results of earlier ones. They run before the swap, so that the
    // sign moves past a whole cluster glyph.
    for (const auto& [source, dest] : gsub) text = engine::text::Replace(std::move(text), source, dest);
    constexpr char32_t shortI = U'\u093f';
    std::u32string letters = engine::unicode::Decode(text);
    // A moved sign is already behind `i`, so it moves only once.
    for (std::size_t i = 1; i < letters.size(); ++i)
        if (letters[i] == shortI && letters[i - 1] != U' ') std::swap(letters[i], letters[i - 1]);
    return engine::unicode::Encode(letters);
}
