#pragma once

#include <cstdint>
#include <span>

namespace engine {

/// A seeded random number generator. The same seed must always give the same sequence, on every machine and in every
/// version, because replays and simulated matches rely on that.
class Random {
public:
    explicit Random(std::uint64_t seed = 0) { Seed(seed); }
    void Seed(std::uint64_t seed);

    std::uint32_t NextBits();
    /// Returns a number from 0 to 2147483646.
    std::int32_t NextInt();
    /// Returns a number from `min` to `max` - 1, or `min` if both are equal. Throws if `min` is above `max`.
    std::int32_t Range(std::int32_t min, std::int32_t max);
    /// Returns a number from 0 up to, but not including, 1.
    double NextDouble();
    float Range(float min, float max);
    void Fill(std::span<std::uint8_t> bytes);

    /// Returns the generator for draws that needn't be repeatable, such as those for decoration.
    static Random& Decoration();

private:
    std::uint64_t state = 0;
};

} // namespace engine
