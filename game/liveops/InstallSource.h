#pragma once

#include <string>

/// Finds out who brought the player to the game, and what follows from it.
namespace InstallSource {

/// Asks the attribution service. The answers arrive while the game goes on starting.
void Find();
/// The same before its stage, once the settings allow it. Nothing when they don't, or the second time.
void FindEarly();
/// The network that brought him. Empty when none did, or it isn't known yet.
std::string NetworkName();

} // namespace InstallSource
