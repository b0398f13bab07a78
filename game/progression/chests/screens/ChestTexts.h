#pragma once

#include <string>

/// Texts for the tiles and windows of chests.
namespace ChestTexts {

/// Returns a text such as "26h, 5m", or "45s" in the last minute.
std::string Time(int seconds);
std::string Next(int seconds); ///< Such as "Next: 3h, 59m".
std::string Gems(int price);   ///< "Free" if the price is 0.
std::string Arena(int arenaId);

} // namespace ChestTexts
