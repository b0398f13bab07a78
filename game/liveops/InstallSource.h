#pragma once

/// Finds out who brought the player to the game, and what follows from it.
namespace InstallSource {

/// Asks the attribution service. The answers arrive while the game goes on starting.
void Find();

} // namespace InstallSource
