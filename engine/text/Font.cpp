/*
 * Picks the face that draws each letter of a named font. The look maps the name to a file, whose
 * face is the main one, and letters that it lacks are searched for in a fixed list of system
 * fonts. Fonts, files and system faces sit in static storage and aren't removed, so references and
 * pointers to them stay valid while the program runs. The caches fill during lookups, even in
 * const methods, and have no lock, so calls must not overlap.
 */
#include "engine/text/Font.h"

#include "engine/core/Log.h"
#include "engine/text/Look.h"

#include <map>
#include <stdexcept>

namespace engine {
namespace {

struct SystemFont {
    const char* path;
    int index;
};
// Tried in this order. Most of them are from Debian's packages fonts-noto-cjk and fonts-noto-core.
constexpr SystemFont systemFonts[] = {
    // Font 2 in this file has the Simplified Chinese forms, and also those that other languages need.
    {"/usr/share/fonts/opentype/noto/NotoSansCJK-Bold.ttc", 2},
    {"/usr/share/fonts/truetype/noto/NotoSans-Bold.ttf", 0},
    {"/usr/share/fonts/truetype/noto/NotoSansDevanagari-Bold.ttf", 0},
    {"/usr/share/fonts/truetype/noto/NotoSansArabic-Bold.ttf", 0},
    {"/usr/share/fonts/truetype/noto/NotoSansHebrew-Bold.ttf", 0},
    {"/usr/share/fonts/truetype/noto/NotoSansThai-Bold.ttf", 0},
    {"/usr/share/fonts/truetype/noto/NotoSansBengali-Bold.ttf", 0},
    {"/usr/share/fonts/truetype/noto/NotoSansTamil-Bold.ttf", 0},
    {"/usr/share/fonts/truetype/noto/NotoSansSymbols-Bold.ttf", 0},
    {"/usr/share/fonts/truetype/noto/NotoSansSymbols2-Regular.ttf", 0},
    {"/usr/share/fonts/truetype/noto/NotoSansMath-Regular.ttf", 0},
    {"/usr/share/fonts/truetype/dejavu/DejaVuSans-Bold.ttf", 0},
};

// `tried` is separate from the pointer because a null face is also a result: a font that isn't
// installed is looked for once, not for every letter.
const FontFace* SystemFace(std::size_t number) {
    static std::unique_ptr<FontFace> faces[std::size(systemFonts)];
    static bool tried[std::size(systemFonts)];
    if (!tried[number]) {
        tried[number] = true; // open a font only when it is needed
        faces[number] = FontFace::Load(systemFonts[number].path, systemFonts[number].index);
    }
    return faces[number].get();
}

const FontFace* AnySystemFace() {
    for (std::size_t i = 0; i < std::size(systemFonts); ++i)
        if (const FontFace* face = SystemFace(i)) return face;
    return nullptr;
}

std::string& SharedLanguage() {
    static std::string language = "en";
    return language;
}

} // namespace

const Font& Font::Named(const std::string& name) {
    static std::map<std::string, Font> fonts;
    static std::map<std::string, std::unique_ptr<FontFace>> files;
    const auto known = fonts.find(name);
    if (known != fonts.end()) return known->second;

    // Names that lead to the same file share one face. A failed load is kept as a null entry, so
    // the file isn't tried again for another name.
    const std::string file = "resources/" + Look::FontFile(name);
    if (!files.contains(file)) files[file] = FontFace::Load(file);
    Font font;
    font.main = files[file].get();
    if (font.main == nullptr) {
        Log::Error("There is no font {}", file);
        font.main = AnySystemFace();
        if (font.main == nullptr) throw std::runtime_error("There is no font at all: install fonts-noto-core");
    }
    // Nodes of a std::map don't move, so references returned earlier survive the names added
    // later.
    return fonts.emplace(name, std::move(font)).first->second;
}

static unsigned languageVersion = 0;
void Font::SetLanguage(std::string code) {
    SharedLanguage() = std::move(code);
    // This counts calls, even if the code is the same as before.
    ++languageVersion;
}
unsigned Font::LanguageVersion() { return languageVersion; }
const std::string& Font::Language() { return SharedLanguage(); }

const FontFace& Font::FaceFor(char32_t letter) const {
    if (letter < 0x80 || main->Has(letter)) return *main;
    // The main face is entered before the search. If no system font has the letter, that entry
    // stays, so the main face shows its sign for a missing glyph and the list isn't searched
    // again.
    const auto [found, isNew] = others.try_emplace(letter, main);
    if (isNew)
        for (std::size_t i = 0; i < std::size(systemFonts); ++i)
            if (const FontFace* face = SystemFace(i); face != nullptr && face->Has(letter)) {
                found->second = face;
                break;
            }
    return *found->second;
}

} // namespace engine
