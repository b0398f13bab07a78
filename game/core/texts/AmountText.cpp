/*
 * Turns amounts and factors into short texts, with separators that follow the player's language.
 */
#include "game/core/texts/AmountText.h"

#include "game/core/texts/LocalizationManager.h"

#include <algorithm>
#include <cmath>
#include <fmt/format.h>

std::string AmountText(int amount) {
    // Rounding to hundredths first leaves at most two decimals: 1,234,567 becomes 123, then 1.23.
    // `{:g}` drops trailing zeros, so 2,000,000 gives "2M".
    if (amount > 999'999) return DecimalText(fmt::format("{:g}M", std::round(amount / 10'000.0) / 100));
    if (amount > 99'999) return DecimalText(fmt::format("{:g}K", std::round(amount / 100.0) / 10));
    return std::to_string(amount);
}

std::string PercentText(float factor) { return fmt::format("{:.0f}%", factor * 100); }

std::string DecimalText(std::string number) {
    if (LocalizationManager::CurrentLanguage().languageCode == "DE") std::ranges::replace(number, '.', ',');
    return number;
}

std::string GroupedText(int amount) {
    const std::string& language = LocalizationManager::CurrentLanguage().languageCode;
    // For 168770 in Hindi, commas go in at 3 and then at 1. The lower bound keeps a comma from
    // following the minus sign of -100.
    std::string text = std::to_string(amount);
    // Hindi groups digits in lakhs: 1,68,770.
    for (auto at = std::ssize(text) - 3; at > (amount < 0 ? 1 : 0); at -= language == "HI" ? 2 : 3)
        text.insert(text.begin() + at, language == "DE" ? '.' : ',');
    return text;
}
