#pragma once

#include <cstdint>

namespace TDCore {

/// Which target a unit attacks first.
enum class TargetMode : std::uint8_t {
    NearestToDestination,
    NearestToSelf,
    MostHP,
    LeastHP,
    Random,
    NearestToDestinationNoStatusEffect, ///< Spreads the unit's effect to creeps that don't have it yet.
    HighestLevel,
};

} // namespace TDCore
