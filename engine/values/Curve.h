#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace engine {

/// A smooth line through keys, for values that a designer shapes. Before the first and after the last key it is flat.
/// Files write the keys as "time value" with commas between them: "0 0, 0.7 1.2, 1 1". A key may go on with its slope
/// before and after it: "0 0 2 2"; without one the line passes smoothly.
class Curve {
public:
    struct Key {
        float time = 0, value = 0;
        float slopeBefore = 0, slopeAfter = 0;
        bool operator==(const Key&) const = default;
    };

    Curve() = default;
    explicit Curve(std::string_view text) { FromText(text); }

    /// 0 without keys.
    float At(float time) const;
    const std::vector<Key>& Keys() const { return keys; }

    std::string ToText() const;
    void FromText(std::string_view text);
    bool operator==(const Curve&) const = default;

private:
    std::vector<Key> keys; // by time
};

} // namespace engine
