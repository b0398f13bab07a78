#pragma once

#include <cstdint>
#include <initializer_list>
#include <string>
#include <string_view>

namespace engine {

/// A set of the 32 layers. Every object is on one layer, and cameras and searches for colliders choose the layers that
/// they look at. Files contain the layers' numbers, separated by commas, or "all".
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
    /// Parses a layer's number. Throws unless it is from 0 to 31.
    static int ReadLayer(std::string_view number);

private:
    std::uint32_t bits = ~0u;
};

} // namespace engine
