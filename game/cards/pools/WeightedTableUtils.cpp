/*
 * Shifts weight between the smallest and the larger entries of a table while keeping its sum.
 * Entries of 0 or less are ignored and returned unchanged.
 */
#include "game/cards/pools/WeightedTableUtils.h"

#include <algorithm>
#include <cmath>

namespace {

struct Weights {
    float sum = 0, smallest = 0, largest = 0;
    explicit Weights(const std::vector<float>& list) {
        for (const float weight : list) {
            if (weight <= 0) continue;
            // A sum of 0 marks the first positive weight, which replaces the initial 0 that
            // `std::min` would otherwise keep.
            smallest = sum == 0 ? weight : std::min(smallest, weight);
            largest = std::max(largest, weight);
            sum += weight;
        }
    }
};

} // namespace

std::vector<float> WeightedTableUtils::RebalanceWeightList(const std::vector<float>& balanced,
                                                           const std::vector<float>& unbalanced) {
    const Weights planned(balanced), real(unbalanced);
    const auto isSmallest = [&](float weight) { return weight > 0 && weight <= real.smallest * 1.000001f; };
    // If all positive weights are equal, there is no larger entry to take the difference, and
    // `rest` would divide by 0.
    if (planned.sum <= 0 || isSmallest(real.largest)) return unbalanced;

    const auto small = std::count_if(unbalanced.begin(), unbalanced.end(), isSmallest);
    const auto large = std::count_if(unbalanced.begin(), unbalanced.end(), [&](float w) { return w > 0 && !isSmallest(w); });
    // For planned weights 1, 3, 6 and real weights 1, 3, the share is 1 / 10 * 4 = 0.4. The 0.6
    // taken from the small entry goes to the large one, giving 0.4 and 3.6, again 4 in total.
    const float share = planned.smallest / planned.sum * real.sum;
    const float rest = static_cast<float>(small) * (real.smallest - share) / static_cast<float>(large);

    std::vector<float> weights = unbalanced;
    for (float& weight : weights) {
        if (weight <= 0) continue;
        weight = isSmallest(weight) ? share : weight + rest;
        // Gives up on the whole table, since a partial change would alter the sum.
        if (weight <= 0) return unbalanced;
    }
    return weights;
}
