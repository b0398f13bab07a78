#pragma once

#include <string>
#include <string_view>

namespace engine {

class Random;

/// A number, or a range from which one is drawn at random. Files contain "3" or "2..4".
struct ValueRange {
    float min = 0, max = 0;

    constexpr ValueRange() = default;
    constexpr ValueRange(float value) : min(value), max(value) {}
    constexpr ValueRange(float min, float max) : min(min), max(max) {}

    float Draw(Random& random) const;

    std::string ToText() const;
    void FromText(std::string_view text);
    bool operator==(const ValueRange&) const = default;
};

} // namespace engine
