/*
 * Cuts the names of an enum's values out of the text of a function signature, then uses them to
 * turn numbers into names and text into numbers.
 */
#include "engine/core/Enumeration.h"

#include "engine/core/Text.h"

#include <cctype>
#include <fmt/core.h>
#include <stdexcept>

namespace engine {

Enumeration::Enumeration(std::string_view spelled) {
    const std::size_t first = spelled.find("= <") + 3;
    for (const std::string_view value : text::Split(spelled.substr(first, spelled.rfind('>') - first), ',')) {
        const std::string_view name = text::Trim(value.substr(value.rfind(':') + 1));
        // From "(engine::Kind)2" the cut at the last colon leaves "Kind)2", so a ')' marks a value
        // without a name. It still gets an empty entry, because a name's index plus `lowest` is
        // its value.
        names.push_back(name.find(')') != name.npos ? std::string_view() : name);
    }
}

std::string_view Enumeration::Name(std::int64_t value) const {
    return value >= lowest && value < lowest + std::ssize(names) ? names[value - lowest] : std::string_view();
}

std::int64_t Enumeration::Parse(std::string_view text) const {
    if (text.empty() || !std::isalpha(static_cast<unsigned char>(text.front()))) return text::ParseInt(text);
    // The empty entries of unnamed values can't match, since the text has at least one letter
    // here.
    for (int i = 0; i < std::ssize(names); ++i)
        if (text::EqualsIgnoreCase(text, names[i])) return lowest + i;

    std::string known;
    for (const std::string_view name : names)
        if (!name.empty()) known.append(known.empty() ? "" : ", ").append(name);
    throw std::invalid_argument(fmt::format("\"{}\" isn't one of {}", text, known));
}

} // namespace engine
