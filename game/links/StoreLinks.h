#pragma once

#include <string>

/// Links to the game's pages in the store that it was installed from.
namespace StoreLinks {

/// Returns "Google Play" if the store is unknown.
std::string GetStoreName();
std::string GetGameRatingLink();
/// Returns whether live operations or the deployment name a page for ratings. Desktops can't open a store's own link.
bool HasRatingPage();
std::string GetUpdateGameLink();

} // namespace StoreLinks
