/*
 * Shortens large amounts and formats factors as percentages. 1,234,567 becomes "1.23M", 123,456
 * becomes "123.5K", and 99,999 stays as it is.
 */
#include "game/ui/localization/AmountText.h"

#include <cmath>
#include <fmt/format.h>

std::string AmountText(int amount) {
    if (amount > 999'999) return fmt::format("{:g}M", std::round(amount / 10'000.0) / 100);
    if (amount > 99'999) return fmt::format("{:g}K", std::round(amount / 100.0) / 10);
    return std::to_string(amount);
}

std::string PercentText(float factor) { return fmt::format("{:.0f}%", factor * 100); }
