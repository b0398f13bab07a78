#pragma once

#include "engine/values/Color.h"

#include <string>
#include <string_view>
#include <vector>

namespace engine {

/// Colours along a scale from 0 to 1. Files contain the colours and, optionally, their places: "#ffcc00, #ff0000 0.7,
/// #ff000000". By default, the first is at 0, the last at 1, and the others are evenly spaced between their neighbours.
class Gradient {
public:
    struct Key {
        float place = 0;
        Color color;
        bool operator==(const Key&) const = default;
    };

    Gradient() = default; ///< White everywhere.
    Gradient(const Color& from, const Color& to) : keys{{0, from}, {1, to}} {}
    explicit Gradient(std::string_view text) { FromText(text); }

    /// Changes the colours and reuses their memory, since shots are recoloured all the time.
    void Set(const Color& from, const Color& to) { keys.assign({{0, from}, {1, to}}); }

    Color At(float place) const;

    std::string ToText() const;
    void FromText(std::string_view text);
    bool operator==(const Gradient&) const = default;

private:
    std::vector<Key> keys; // sorted by place
};

} // namespace engine
