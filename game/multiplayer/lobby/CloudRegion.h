#pragma once

#include "game/core/texts/LocText.h"
#include <vector>

/// The regions in which players can meet. The deployment names their servers.
namespace CloudRegion {

/// Returns "eu" for "eu/*".
std::string GetPunRegionName(std::string_view region);
bool IsKnown(std::string_view regionCode);
/// Returns the regions for which the deployment names a server.
std::vector<std::string> Deployed();
/// Returns "Automatic" for an unknown region.
LocText GetNameForRegionCode(std::string_view region);
/// Returns a text such as "Europe - 6.0", which friends can compare. If the region has no name, the text is just
/// "Version 6.0".
std::string NameWithVersion(std::string_view region);
/// Returns the text that tells a player where a friend can join them: `NameWithVersion`, or that there is no server.
std::string WhereFriendsMeet(std::string_view region);

/// Returns the address of a region's server: the value of KORVANE_SERVER, otherwise the deployment's server for this
/// region, otherwise the deployment's general server. If it is empty, there is no server and the game runs without one.
std::string AddressOf(const std::string& regionCode);

} // namespace CloudRegion
