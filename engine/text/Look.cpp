/*
 * Answers questions about colours, fonts, kinds of text and icons from "look.json", which is read
 * at the first question and then kept. Unknown kinds of text, colours and inline styles throw,
 * while a missing font name or icon has a substitute.
 */
#include "engine/text/Look.h"

#include "engine/assets/Assets.h"
#include "engine/core/Json.h"
#include "engine/core/Log.h"

#include <stdexcept>

namespace engine {
namespace {

// The result refers into the map, so the map must outlive it. `kind` serves just the error
// message.
template <class Map>
const typename Map::mapped_type& Get(const Map& map, const typename Map::key_type& name, const char* kind) {
    const auto found = map.find(name);
    if (found == map.end()) throw std::invalid_argument(fmt::format("The look has no {} '{}'", kind, name));
    return found->second;
}

// Makes the colours' names available wherever layouts and texts contain a colour.
const bool named = (Color::SetNames([](const std::string& name) { return Look::ColorNamed(name); }), true);

} // namespace

void TextStyle::Describe(Fields& f) { f("font", font)("size", size)("wrap", wrap); }

void Look::Describe(Fields& f) {
    f("colors", colors)("fonts", fonts)("type", type)("textIcons", textIcons)("inlineStyles", inlineStyles);
    f("smallestText", smallestText);
}

const Look& Look::Shared() {
    // Being local, the look is ready even when another static object asks for it during startup.
    static const Look look = [] {
        Look read;
        const std::optional<std::string> file = Assets::TryRead("look.json");
        if (file) FromJson(*file, read);
        else Log::Warning("There is no look.json: texts have their plain style");
        return read;
    }();
    return look;
}

const TextStyle& Look::Style(const std::string& name) { return Get(Shared().type, name, "kind of text"); }
Color Look::ColorNamed(const std::string& name) { return Get(Shared().colors, name, "colour"); }
float Look::SmallestText() { return Shared().smallestText; }

// Takes two steps, from the style to a colour's name and from there to the colour. Either can
// throw, and the message tells which name is missing.
Color Look::InlineStyle(const std::string& name) { return ColorNamed(Get(Shared().inlineStyles, name, "style")); }

std::string Look::FontFile(const std::string& name) {
    const auto found = Shared().fonts.find(name);
    // A name that isn't listed is taken as the file name itself.
    return found != Shared().fonts.end() ? found->second : name;
}

const Picture& Look::TextIcon(int number) {
    // Static, because the caller gets a reference.
    static const Picture none;
    const auto found = Shared().textIcons.find(number);
    return found != Shared().textIcons.end() ? found->second : none;
}

} // namespace engine
