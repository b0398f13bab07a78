#pragma once

#include "engine/text/FontFace.h"

#include <string>
#include <unordered_map>
#include <vector>

namespace engine {

/// A typeface by its name in the look of the game. Letters that it lacks come from the fonts of the system, so that
/// every language and every player's name can be read.
class Font {
public:
    static const Font& Named(const std::string& name);
    /// The language that Chinese characters are drawn for, and that decides other fine points: "en", "ja", "zh-Hans".
    static void SetLanguage(std::string code);
    static const std::string& Language();
    static unsigned LanguageVersion(); ///< Grows with each change.

    const FontFace& FaceFor(char32_t letter) const;
    const FontFace& Main() const { return *main; }

private:
    const FontFace* main = nullptr;
    mutable std::unordered_map<char32_t, const FontFace*> others;
};

} // namespace engine
