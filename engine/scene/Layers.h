#pragma once

#include <cstdint>
#include <initializer_list>
#include <string>
#include <string_view>

namespace engine {

/// Every object is on one of 32 layers. Cameras and searches for colliders look at some of them. The game gives those
/// that it uses a name; layouts write either.
class Layers {
public:
    static void SetName(int layer, std::string name);
    /// Throws when no layer has that name or number.
    static int Find(std::string_view nameOrNumber);
};

/// A set of layers. Files write their names or numbers with commas between them, or "all".
class LayerMask {
public:
    constexpr LayerMask() = default;
    constexpr LayerMask(std::initializer_list<int> layers) : bits(0) {
        for (const int layer : layers) bits |= 1u << layer;
    }
    static constexpr LayerMask AllBut(std::initializer_list<int> layers) {
        LayerMask mask(layers);
        mask.bits = ~mask.bits;
        return mask;
    }

    constexpr bool Has(int layer) const { return (bits >> layer & 1) != 0; }
    constexpr LayerMask operator|(LayerMask other) const {
        other.bits |= bits;
        return other;
    }
    bool operator==(const LayerMask&) const = default;

    std::string ToText() const;
    void FromText(std::string_view text);

private:
    std::uint32_t bits = ~0u;
};

} // namespace engine
