#pragma once

#include "engine/values/Color.h"

#include <string>
#include <string_view>
#include <vector>

namespace engine {

/// Colours along a way from 0 to 1. Files write "#ffcc00, #ff0000 0.7, #ff000000": a colour and where it stands. The
/// first stands at 0, the last at 1, the others evenly between their neighbours, unless they say something else.
class Gradient {
public:
    struct Key {
        float place = 0;
        Color color;
        bool operator==(const Key&) const = default;
    };

    Gradient() = default; ///< White all the way.
    Gradient(const Color& from, const Color& to) : keys{{0, from}, {1, to}} {}
    explicit Gradient(std::string_view text) { FromText(text); }

    /// Changes it in place, without new memory: shots are coloured all the time.
    void Set(const Color& from, const Color& to) { keys.assign({{0, from}, {1, to}}); }

    Color At(float place) const;

    std::string ToText() const;
    void FromText(std::string_view text);
    bool operator==(const Gradient&) const = default;

private:
    std::vector<Key> keys; // by place
};

} // namespace engine
