#pragma once

#include <algorithm>
#include <cstdint>
#include <limits>

/// The sum of what a player has and gets. It stops at the largest number instead of turning over.
inline std::int32_t SaturatingSum(std::int32_t a, std::int32_t b) {
    using Limits = std::numeric_limits<std::int32_t>;
    return static_cast<std::int32_t>(std::clamp<std::int64_t>(std::int64_t{a} + b, Limits::min(), Limits::max()));
}
