#pragma once

#include <algorithm>
#include <cstdint>
#include <limits>

/// Adds without overflow: the sum stops at the smallest or largest number.
inline std::int32_t SaturatingSum(std::int32_t a, std::int32_t b) {
    using Limits = std::numeric_limits<std::int32_t>;
    return static_cast<std::int32_t>(std::clamp<std::int64_t>(std::int64_t{a} + b, Limits::min(), Limits::max()));
}
