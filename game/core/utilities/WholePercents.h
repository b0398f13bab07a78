#pragma once

#include <vector>

/// Turns fractions of 1 into whole percents that add up to 100. All are rounded down, and the smallest one above 0
/// percent gets the remainder. If the first one is 0 percent, it gets the remainder instead. With
/// `allowZeroPercentIncrement`, the smallest one always gets it.
std::vector<int> FloorAsPercentsWithoutDeficit(const std::vector<float>& raw, bool allowZeroPercentIncrement = false);
