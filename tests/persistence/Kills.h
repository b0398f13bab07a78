#pragma once

#include "tests/persistence/SavedGame.h"

/// Kills the game `kills` times while it plays. Each start calls `startAndCheck`, which checks what the previous start
/// has left, and then `play` in every frame, until the game is killed before a flush or between two frames. The first
/// and the last start only check. `KORVANE_SEED` changes the moments of the kills.
void PlayAndKill(SavedGame& saved, int kills, const std::function<void(GameDriver&)>& startAndCheck,
                 const std::function<void(GameDriver&, int frame, int kill)>& play);
