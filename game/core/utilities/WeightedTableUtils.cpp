/*
 * Makes the rarest entries of a weighted table more likely at the expense of the others. Both
 * lists are first summed up without their zeros. The balanced list only supplies the share that
 * its smallest weight has, and the unbalanced one is then rewritten to that share while keeping
 * its sum.
 */
#include "game/core/utilities/WeightedTableUtils.h"

#include <algorithm>
#include <cmath>
#include <limits>

namespace {

// The tolerance grows with the numbers, about a millionth of the larger one. Its tiny lower bound
// lets two zeros count as equal, which the strict comparison would otherwise deny.
bool Approximately(float a, float b) {
    return std::abs(a - b) <
           std::max(0.000001f * std::max(std::abs(a), std::abs(b)), 8 * std::numeric_limits<float>::denorm_min());
}

// The extremes start at the opposite ends of the float range, so they mean something only if
// `count` isn't 0.
struct Weights {
    float sum = 0, smallest = std::numeric_limits<float>::max(), largest = std::numeric_limits<float>::lowest();
    int count = 0;

    explicit Weights(const std::vector<float>& list) {
        for (const float weight : list) {
            if (weight == 0) continue;
            sum += weight;
            smallest = std::min(smallest, weight);
            largest = std::max(largest, weight);
            ++count;
        }
    }
};

} // namespace

std::vector<float> WeightedTableUtils::RebalanceWeightList(const std::vector<float>& balancedList,
                                                           const std::vector<float>& unbalancedList) {
    const Weights balanced(balancedList), all(unbalancedList);
    // Also prevents divisions by zero further down: past this line both sums have weights in them,
    // and at least one weight is larger than the smallest.
    if (balanced.count == 0 || all.count == 0 || Approximately(all.largest, all.smallest)) return unbalancedList;

    // The smallest weights become `raised`, and each larger weight loses `taken` for that.
    const float raised = balanced.smallest / balanced.sum * all.sum;
    const auto isSmallest = [&](float weight) { return Approximately(weight, all.smallest); };
    float sumOfSmallest = 0, sumOfLarger = 0, smallestLarger = all.largest;
    int larger = 0;
    for (const float weight : unbalancedList) {
        if (weight == 0) continue;
        if (isSmallest(weight)) {
            sumOfSmallest += raised;
            continue;
        }
        ++larger;
        sumOfLarger += weight;
        smallestLarger = std::min(smallestLarger, weight);
    }
    // With a balanced share of 1/4 and the weights 1, 4 and 5, `raised` is 2.5 and `left` is 7.5.
    // The larger weights add up to 9, so each loses 0.75, and the result is 2.5, 3.25 and 4.25.
    const float left = all.sum - sumOfSmallest;
    const float taken = (sumOfLarger - left) / static_cast<float>(larger);

    std::vector<float> result = unbalancedList;
    for (float& weight : result) {
        if (weight == 0) continue;
        // The weights 1, 1 and 2 with a share of 1/2 end here: raising two of them to 2 would use
        // up the whole sum of 4, so each becomes 4/3.
        if (left <= 0) weight = all.sum / static_cast<float>(all.count); // too many to raise: all become equal
        else if (isSmallest(weight)) weight = raised;
        else if (smallestLarger >= taken) weight -= taken;
        else weight *= left / sumOfLarger; // subtracting equal parts would make some of them negative
    }
    return result;
}
