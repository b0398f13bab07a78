#pragma once

#include <glm/vec4.hpp>
#include <string>
#include <string_view>

namespace engine {

/// Red, green, blue and opacity, from 0 to 1. Files contain "#rrggbb", "#rrggbbaa", "#rgb" or a name.
struct Color {
    float r = 1, g = 1, b = 1, a = 1;

    static Color Rgb(unsigned hex, float opacity = 1) {
        return {((hex >> 16) & 255) / 255.0f, ((hex >> 8) & 255) / 255.0f, (hex & 255) / 255.0f, opacity};
    }
    Color WithAlpha(float opacity) const { return {r, g, b, opacity}; }
    Color operator*(const Color& o) const { return {r * o.r, g * o.g, b * o.b, a * o.a}; }
    bool operator==(const Color&) const = default;

    std::string ToText() const;
    void FromText(std::string_view text);
    /// Sets the function that finds colours by name, except plain ones such as "red". It throws if a name is unknown.
    static void SetNames(Color (*find)(const std::string& name));
};

inline Color Lerp(const Color& from, const Color& to, float t) {
    return {from.r + (to.r - from.r) * t, from.g + (to.g - from.g) * t, from.b + (to.b - from.b) * t,
            from.a + (to.a - from.a) * t};
}

} // namespace engine
