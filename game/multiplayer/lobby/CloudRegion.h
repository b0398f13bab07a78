#pragma once

#include "game/core/texts/LocText.h"
#include <vector>

/// The regions in which players meet. Each is one server.
namespace CloudRegion {

/// "eu" of "eu/*".
std::string GetPunRegionName(std::string_view region);
bool IsKnown(std::string_view regionCode);
/// Those for which the deployment names a server.
std::vector<std::string> Deployed();
/// "Automatic" for any that isn't known.
LocText GetNameForRegionCode(std::string_view region);
/// "Europe - 6.0": only players who read the same can meet. Just "Version 6.0" where the region has no name.
std::string NameWithVersion(std::string_view region);
/// The same for a player who waits for a friend, or that no friend can reach him for want of a server.
std::string WhereFriendsMeet(std::string_view region);

/// Where the server of a region is: what KORVANE_SERVER says, else the deployment's for this region, else its general
/// one. Empty when there is none, and the game plays by itself.
std::string AddressOf(const std::string& regionCode);

} // namespace CloudRegion
