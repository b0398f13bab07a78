#pragma once

#include <cstdint>
#include <span>

namespace engine {

/// A seeded source of chance. The same seed gives the same sequence on every machine, and always will:
/// matches and recordings repeat their draws.
class Random {
public:
    explicit Random(std::uint64_t seed = 0) { Seed(seed); }
    void Seed(std::uint64_t seed);

    std::uint32_t NextBits();
    /// From 0 to 2147483646.
    std::int32_t NextInt();
    /// From min to max - 1; min when both are equal. Throws when min is above max.
    std::int32_t Range(std::int32_t min, std::int32_t max);
    /// From 0 up to, but not including, 1.
    double NextDouble();
    float Range(float min, float max);
    void Fill(std::span<std::uint8_t> bytes);

    /// For decoration: draws that need not repeat.
    static Random& Decoration();

private:
    std::uint64_t state = 0;
};

} // namespace engine
