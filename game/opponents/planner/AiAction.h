#pragma once

#include <limits>

namespace TDCore {

/// A possible move of a bot, with its cost and its value.
struct AiAction {
    float cost = 0, value = 0;

    float GetScore() const {
        if (value == 0) return -1;
        return cost > 0 ? value / cost : std::numeric_limits<float>::infinity();
    }
};

} // namespace TDCore
