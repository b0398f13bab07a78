#pragma once

#include <string>

/// Formats an amount for a narrow place: 99999, then 100K and 1.23M.
std::string AmountText(int amount);

/// Formats a number in groups of digits, such as "168,770". The groups depend on the player's language.
std::string GroupedText(int amount);

/// Replaces the decimal point with a comma if the player's language is German.
std::string DecimalText(std::string number);

/// Formats a factor in whole percent: 1.256 becomes "126%".
std::string PercentText(float factor);
