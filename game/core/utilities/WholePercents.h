#pragma once

#include <vector>

/// Turns fractions of 1 into whole percents that add up to 100. All are rounded down. What is missing goes to the first
/// one, or to a smaller one that is above 0 percent. `allowZeroPercentIncrement` also allows 0 percent.
std::vector<int> FloorAsPercentsWithoutDeficit(const std::vector<float>& raw, bool allowZeroPercentIncrement = false);
