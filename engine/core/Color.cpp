/*
 * Converts colours to and from hex text, with two extra digits for the alpha unless it is 255.
 */
#include "engine/core/Color.h"

#include <charconv>
#include <cmath>
#include <fmt/format.h>
#include <stdexcept>

namespace engine {

std::string Color::ToText() const {
    // Clamps before scaling, so that each part fits two digits: 0.5 gives 127.5, which rounds to
    // 128 and is written as 80.
    const auto byte = [](float part) { return static_cast<int>(std::lround(std::fmin(std::fmax(part, 0.0f), 1.0f) * 255)); };
    std::string text = fmt::format("#{:02x}{:02x}{:02x}", byte(r), byte(g), byte(b));
    if (byte(a) != 255) text += fmt::format("{:02x}", byte(a));
    return text;
}

void Color::FromText(std::string_view text) {
    unsigned long value = 0;
    const char* end = text.data() + text.size();
    const bool sized = text.size() == 7 || text.size() == 9;
    // from_chars stops at the first character that isn't a hex digit, so stopping early means bad
    // text.
    if (!sized || text[0] != '#' || std::from_chars(text.data() + 1, end, value, 16).ptr != end)
        throw std::invalid_argument("'" + std::string(text) + "' is no colour like #rrggbb");
    *this = text.size() == 7 ? Rgb(value) : Rgb(value >> 8, (value & 255) / 255.0f);
}

} // namespace engine
