#pragma once

#include <string>

/// The name of the game's store, and links for rating and updating the game.
namespace StoreLinks {

/// Returns "Google Play" if the store is unknown.
std::string GetStoreName();
std::string GetGameRatingLink();
/// Returns whether live operations or the deployment name a page for ratings. Desktops can't open a store's own link.
bool HasRatingPage();
std::string GetUpdateGameLink();

} // namespace StoreLinks
