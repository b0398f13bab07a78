#pragma once

#include <cstdint>

namespace TDCore {

/// Whom a unit attacks first.
enum class TargetMode : std::uint8_t {
    NearestToDestination,
    NearestToSelf,
    MostHP,
    LeastHP,
    Random,
    NearestToDestinationNoStatusEffect, ///< Spreads the unit's effect: who has it already waits.
    HighestLevel,
};

} // namespace TDCore
