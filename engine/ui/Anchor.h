#pragma once

#include <glm/vec2.hpp>
#include <string>
#include <string_view>

namespace engine {

/// A place in a rectangle as shares of it. Files write a name such as "top-left", or two numbers.
struct Anchor {
    glm::vec2 share{0.5f};
    std::string ToText() const;
    void FromText(std::string_view text);
    bool operator==(const Anchor&) const = default;
};

/// Room along the four sides. Files write one number, two (sides; top and bottom), or four: left, top, right, bottom.
struct Margins {
    float left = 0, top = 0, right = 0, bottom = 0;
    std::string ToText() const;
    void FromText(std::string_view text);
    bool operator==(const Margins&) const = default;

    /// Before and after an element on an axis, in the direction of growing numbers.
    float Low(int axis) const { return axis == 0 ? left : bottom; }
    float High(int axis) const { return axis == 0 ? right : top; }
    float Sum(int axis) const { return Low(axis) + High(axis); }
};

} // namespace engine
