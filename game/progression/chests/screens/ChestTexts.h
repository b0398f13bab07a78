#pragma once

#include <string>

/// How the chests' tiles and windows write times and prices.
namespace ChestTexts {

/// "26h, 5m", and in the last minute "45s".
std::string Time(int seconds);
std::string Next(int seconds); ///< "Next: 3h, 59m".
std::string Gems(int price);   ///< "Free" for none.
std::string Arena(int arenaId);

} // namespace ChestTexts
