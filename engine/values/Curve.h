#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace engine {

/// A smooth curve through keys, for values that designers adjust. It is flat before the first key and after the last
/// one. Files contain a time and a value for each key, with commas between the keys: "0 0, 0.7 1.2, 1 1". A key may
/// also have slopes before and after it: "0 0 2 2". Without slopes, the curve passes smoothly through the key.
class Curve {
public:
    struct Key {
        float time = 0, value = 0;
        float slopeBefore = 0, slopeAfter = 0;
        bool operator==(const Key&) const = default;
    };

    Curve() = default;
    explicit Curve(std::string_view text) { FromText(text); }

    /// Returns 0 if the curve has no keys.
    float At(float time) const;
    const std::vector<Key>& Keys() const { return keys; }

    std::string ToText() const;
    void FromText(std::string_view text);
    bool operator==(const Curve&) const = default;

private:
    std::vector<Key> keys; // sorted by time
};

} // namespace engine
