#pragma once

#include "engine/core/Random.h"

#include <optional>

namespace TDCore {

/// The random numbers that decide a match outside combat, such as bought cards and their nodes, lanes, targets of board
/// effects, generated waves and bosses. Code that only displays something uses `Random::Decoration()` instead.
class MatchRandom {
public:
    static engine::Random& Get();

    /// Restarts this stream and the two combat streams. If the opponent repeats a recorded match, pass a number that
    /// belongs to the recording, so that the opponent's rolls in boss rounds are the same in each replay.
    static void Seed(std::uint64_t seed, std::optional<std::uint64_t> recordedSeed = {});
};

} // namespace TDCore
