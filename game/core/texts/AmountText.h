#pragma once

#include <string>

/// Formats an amount for a narrow place: 99999, then 100K and 1.23M.
std::string AmountText(int amount);

/// Formats a number in groups of digits, as the player's language writes it: "168,770".
std::string GroupedText(int amount);

/// Adapts the decimal point to the player's language: "1.2" becomes "1,2" in German.
std::string DecimalText(std::string number);

/// Formats a factor in whole percent: 1.256 becomes "126%".
std::string PercentText(float factor);
