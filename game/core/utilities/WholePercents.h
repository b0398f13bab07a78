#pragma once

#include <vector>

/// Turns fractions of 1 into whole percents that add up to 100. They are rounded down, and the smallest takes what is
/// missing: one above 0 percent, unless `allowZeroPercentIncrement` is set.
std::vector<int> FloorAsPercentsWithoutDeficit(const std::vector<float>& raw, bool allowZeroPercentIncrement = false);
