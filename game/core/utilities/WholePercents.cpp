#include "game/core/utilities/WholePercents.h"

#include <cmath>
#include <stdexcept>

std::vector<int> FloorAsPercentsWithoutDeficit(const std::vector<float>& raw, bool allowZeroPercentIncrement) {
    if (raw.empty()) throw std::invalid_argument("The list of fractions is empty");
    std::vector<int> percents;
    int sum = 0;
    // The index of the percentage that gets the remainder. Starts with the first one, even if that is 0.
    std::size_t chosen = 0;
    for (const float fraction : raw) {
        const int percent = static_cast<int>(std::floor(fraction * 100));
        percents.push_back(percent);
        sum += percent;
        if (percent > (allowZeroPercentIncrement ? -1 : 0) && percent < percents[chosen]) chosen = percents.size() - 1;
    }
    percents[chosen] += 100 - sum;
    return percents;
}
