#pragma once

#include <glm/vec2.hpp>
#include <string>
#include <string_view>

namespace engine {

/// A point in a rectangle, as shares of its width and height. Files contain a name such as "top-left", or two numbers.
struct Anchor {
    glm::vec2 share{0.5f};
    std::string ToText() const;
    void FromText(std::string_view text);
    bool operator==(const Anchor&) const = default;
};

/// Space along the four sides. Files contain one number, two (for the sides, and for top and bottom), or four: left,
/// top, right, bottom.
struct Margins {
    float left = 0, top = 0, right = 0, bottom = 0;
    std::string ToText() const;
    void FromText(std::string_view text);
    bool operator==(const Margins&) const = default;

    /// `Low` is the side with the smaller coordinates, and `High` the one with the larger. Axis 0 is x, 1 is y.
    float Low(int axis) const { return axis == 0 ? left : bottom; }
    float High(int axis) const { return axis == 0 ? right : top; }
    float Sum(int axis) const { return Low(axis) + High(axis); }
};

} // namespace engine
