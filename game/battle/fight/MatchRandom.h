#pragma once

#include "engine/core/Random.h"

#include <optional>

namespace TDCore {

/// The chance that decides a match outside combat: bought cards and their nodes, lanes, targets of board effects,
/// generated waves, bosses. What only looks draws from `Random::Decoration()`, never from here.
class MatchRandom {
public:
    static engine::Random& Get();

    /// Begins this stream and the two of combat anew. An opponent that repeats a recorded match brings that match's
    /// seed, so that its boss rounds go as they went.
    static void Seed(std::uint64_t seed, std::optional<std::uint64_t> recordedSeed = {});
};

} // namespace TDCore
