#pragma once

#include "engine/text/FontFace.h"

#include <string>
#include <unordered_map>
#include <vector>

namespace engine {

/// A typeface, by its name in the game's look (see `Look`). Letters that it lacks come from the system's fonts.
class Font {
public:
    static const Font& Named(const std::string& name);
    /// Sets the language, on which the forms of Chinese characters and other details depend: "en", "ja", "zh-Hans".
    static void SetLanguage(std::string code);
    static const std::string& Language();
    static unsigned LanguageVersion(); ///< Increases with each change.

    const FontFace& FaceFor(char32_t letter) const;
    const FontFace& Main() const { return *main; }

private:
    const FontFace* main = nullptr;
    mutable std::unordered_map<char32_t, const FontFace*> others;
};

} // namespace engine
