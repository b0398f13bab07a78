#pragma once

#include <string>

/// Finds out which advertising network brought the player to the game, reports it, and adapts the ads to it.
namespace InstallSource {

/// Asks the attribution service which network brought the player. The answer arrives later.
void Find();
/// For testers: calls `Find`, if the remote settings are final and allow it. Works only once.
void FindEarly();
/// Returns the network that brought the player. Empty if there is none, or if it isn't known yet.
std::string NetworkName();

} // namespace InstallSource
