/*
 * Produces repeatable numbers from one 64-bit state that `NextBits` advances. The other draws are
 * built on it, so the number and order of its calls are part of each sequence: changing them
 * shifts everything drawn later.
 */
#include "engine/core/Random.h"

#include "engine/core/Time.h"

#include <stdexcept>

namespace engine {

// A permuted congruential generator: 64 bits of state, 32 bits of result.
void Random::Seed(std::uint64_t seed) {
    state = seed + 0x9E3779B97F4A7C15ull;
    NextBits(); // neighbouring seeds would otherwise start with similar numbers
    NextBits();
}

std::uint32_t Random::NextBits() {
    const std::uint64_t old = state;
    state = old * 6364136223846793005ull + 1442695040888963407ull;
    const auto mixed = static_cast<std::uint32_t>(((old >> 18) ^ old) >> 27);
    const auto turn = static_cast<std::uint32_t>(old >> 59);
    // Rotates right by 0 to 31 bits; the mask turns a shift by 32, which is undefined, into 0.
    return (mixed >> turn) | (mixed << ((32 - turn) & 31));
}

std::int32_t Random::NextInt() { return Range(0, 2147483647); }

std::int32_t Random::Range(std::int32_t min, std::int32_t max) {
    if (min > max) throw std::invalid_argument("The minimum of a random range is above its maximum");
    const auto width = static_cast<std::uint64_t>(static_cast<std::int64_t>(max) - min);
    // Scales the draw to the width: bits 0x80000000 with width 6 give 3. Width 0 gives `min` but
    // still uses up a draw.
    return static_cast<std::int32_t>(min + static_cast<std::int64_t>((NextBits() * width) >> 32));
}

double Random::NextDouble() {
    // 27 and 26 bits make up the 53 that a double holds exactly.
    const std::uint64_t high = NextBits() >> 5, low = NextBits() >> 6;
    return static_cast<double>((high << 26) | low) * 0x1p-53;
}

float Random::Range(float min, float max) { return static_cast<float>(min + (max - min) * NextDouble()); }

void Random::Fill(std::span<std::uint8_t> bytes) {
    for (std::uint8_t& byte : bytes) byte = static_cast<std::uint8_t>(NextBits() >> 24);
}

Random& Random::Decoration() {
    static Random random(static_cast<std::uint64_t>(Clock::SystemUtcTicks()));
    return random;
}

} // namespace engine
