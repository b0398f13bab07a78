#pragma once

#include <string>

/// An amount of money for a narrow place: 99999, then 100K and 1.23M.
std::string AmountText(int amount);

/// In groups of three digits, as the player's language writes them: "168,770".
std::string GroupedText(int amount);

/// A number with decimals, as the player's language writes them: "1.2" is "1,2" in German.
std::string DecimalText(std::string number);

/// A factor in whole percent: 1.256 is "126%".
std::string PercentText(float factor);
