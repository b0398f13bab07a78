#include "engine/values/Color.h"

#include <charconv>
#include <cmath>
#include <fmt/format.h>
#include <stdexcept>

namespace engine {

std::string Color::ToText() const {
    const auto byte = [](float part) {
        return static_cast<int>(std::lround(std::fmin(std::fmax(part, 0.0f), 1.0f) * 255));
    };
    std::string text = fmt::format("#{:02x}{:02x}{:02x}", byte(r), byte(g), byte(b));
    if (byte(a) != 255) text += fmt::format("{:02x}", byte(a));
    return text;
}

static Color (*findName)(const std::string& name) = nullptr;
void Color::SetNames(Color (*find)(const std::string& name)) { findName = find; }

void Color::FromText(std::string_view text) {
    if (!text.starts_with('#')) {
        static constexpr std::pair<std::string_view, unsigned> plain[] = {
            {"white", 0xffffff},  {"black", 0x000000}, {"red", 0xff0000},    {"green", 0x00ff00},  {"blue", 0x0000ff},
            {"yellow", 0xffff00}, {"cyan", 0x00ffff},  {"orange", 0xff8000}, {"purple", 0xa020f0}, {"grey", 0x808080}};
        for (const auto& [name, hex] : plain)
            if (name == text) {
                *this = Rgb(hex);
                return;
            }
        if (findName == nullptr) throw std::invalid_argument("'" + std::string(text) + "' isn't a colour");
        *this = findName(std::string(text));
        return;
    }
    std::string digits(text.substr(1));
    if (digits.size() == 3) digits = {digits[0], digits[0], digits[1], digits[1], digits[2], digits[2]};
    unsigned long value = 0;
    const char* end = digits.data() + digits.size();
    const bool sized = digits.size() == 6 || digits.size() == 8;
    if (!sized || std::from_chars(digits.data(), end, value, 16).ptr != end)
        throw std::invalid_argument("'" + std::string(text) + "' isn't a colour such as #rrggbb");
    *this = digits.size() == 6 ? Rgb(value) : Rgb(value >> 8, (value & 255) / 255.0f);
}

} // namespace engine
