#pragma once

#include <cstdint>
#include <initializer_list>
#include <string>
#include <string_view>

namespace engine {

/// Some of the 32 layers: every object is on one, and cameras and questions for colliders look at some. Files write
/// their numbers with commas between them, or "all".
class LayerMask {
public:
    constexpr LayerMask() = default;
    constexpr LayerMask(std::initializer_list<int> layers) : bits(0) {
        for (const int layer : layers) bits |= 1u << layer;
    }

    constexpr bool Has(int layer) const { return (bits >> layer & 1) != 0; }
    bool operator==(const LayerMask&) const = default;

    std::string ToText() const;
    void FromText(std::string_view text);
    /// Throws when there is no such layer.
    static int ReadLayer(std::string_view number);

private:
    std::uint32_t bits = ~0u;
};

} // namespace engine
