#pragma once

#include <string>

/// Finds out which network brought the player to the game, and applies the consequences.
namespace InstallSource {

/// Asks the attribution service. The answers arrive while the start continues.
void Find();
/// Does the same earlier, if the settings allow it. Does nothing when called again.
void FindEarly();
/// Returns the network that brought the player. Empty if there is none, or if it isn't known yet.
std::string NetworkName();

} // namespace InstallSource
