#pragma once

#include <cmath>
#include <cstdint>
#include <limits>

/// How combat rounds numbers. Halves go to the even neighbour: 2.5 becomes 2, 3.5 becomes 4.
namespace Rounding {

inline float HalfToEven(float value) { return std::nearbyint(value); }

/// Drops the fraction. Values that don't fit into an int become the nearest int, and NaN becomes 0.
inline std::int32_t ToInt(float value) {
    if (std::isnan(value)) return 0;
    if (value >= 2147483648.0f) return std::numeric_limits<std::int32_t>::max();
    if (value < -2147483648.0f) return std::numeric_limits<std::int32_t>::min();
    return static_cast<std::int32_t>(value);
}

inline std::int32_t HalfToEvenInt(float value) { return ToInt(HalfToEven(value)); }

} // namespace Rounding
