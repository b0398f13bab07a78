#pragma once

#include <limits>

namespace TDCore {

/// Something that a bot could do, with what it costs and what it brings.
struct AiAction {
    float cost = 0, value = 0;

    float GetScore() const {
        if (value == 0) return -1;
        return cost > 0 ? value / cost : std::numeric_limits<float>::infinity();
    }
};

} // namespace TDCore
