#pragma once

#include <string>

/// How the player's desktop writes numbers.
namespace Culture {

char DecimalSeparator();
/// With that separator, and no more decimals than the number has.
std::string Number(float value, char separator = DecimalSeparator());

} // namespace Culture
