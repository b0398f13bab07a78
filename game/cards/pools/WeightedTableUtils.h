#pragma once

#include <vector>

namespace WeightedTableUtils {

/// When some entries of a weighted table can't be drawn, its rarest ones would become likelier than planned. This gives
/// the smallest weights the share that the smallest has in the whole table, and the rest to the larger ones.
/// The total stays the same. Weights that would have to go below 0 stay as they are.
std::vector<float> RebalanceWeightList(const std::vector<float>& balanced, const std::vector<float>& unbalanced);

} // namespace WeightedTableUtils
