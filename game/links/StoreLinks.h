#pragma once

#include <string>

/// The game's page in the store that it was installed from.
namespace StoreLinks {

/// "Google Play" when the store is unknown.
std::string GetStoreName();
std::string GetGameRatingLink();
/// Whether live operations or the deployment name one. The link of a store opens on no desktop.
bool HasRatingPage();
std::string GetUpdateGameLink();

} // namespace StoreLinks
