#pragma once

#include "engine/core/Random.h"

#include <optional>

namespace TDCore {

/// The random numbers that decide a match outside combat, such as bought cards and their nodes, lanes, targets of board
/// effects, generated waves and bosses. Code that only displays something uses `Random::Decoration()` instead.
class MatchRandom {
public:
    static engine::Random& Get();

    /// Restarts this stream and the two combat streams. For a replay, pass a number that belongs to the
    /// recording, so that the recorded side's rolls in boss rounds are the same each time.
    static void Seed(std::uint64_t seed, std::optional<std::uint64_t> recordedSeed = {});
};

} // namespace TDCore
