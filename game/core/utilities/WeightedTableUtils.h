#pragma once

#include <vector>

namespace WeightedTableUtils {

/// Moves the smallest weights of a list towards the share that the smallest weight has in a balanced list. The larger
/// weights change so that the sum stays the same. Weights of zero stay zero.
std::vector<float> RebalanceWeightList(const std::vector<float>& balancedList,
                                       const std::vector<float>& unbalancedList);

} // namespace WeightedTableUtils
