#pragma once

#include "engine/core/Random.h"

#include <optional>

namespace TDCore {

/// The random numbers that decide a match outside combat: bought cards and their nodes, lanes, targets of board
/// effects, generated waves and bosses. Code that only displays something uses `Random::Decoration()` instead.
class MatchRandom {
public:
    static engine::Random& Get();

    /// Restarts this stream and the two combat streams. If the opponent repeats a recorded match, pass that match's
    /// seed, so that the opponent's boss rounds go as they did in the recording.
    static void Seed(std::uint64_t seed, std::optional<std::uint64_t> recordedSeed = {});
};

} // namespace TDCore
