#pragma once

#include <string>

/// Formats numbers as the player's desktop does.
namespace Culture {

char DecimalSeparator();
/// Formats the number with this separator, and with only as many decimals as it needs.
std::string Number(float value, char separator = DecimalSeparator());

} // namespace Culture
