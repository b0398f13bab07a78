#pragma once

#include "tests/persistence/SavedGame.h"

/// Starts the game once to look, and then as often as it is to be killed. Each start checks what the last one left, and
/// then plays frame after frame, until it ends before a flush or between two frames. The last start only checks.
/// `KORVANE_SEED` says when they end.
void PlayAndKill(SavedGame& saved, int kills, const std::function<void(GameDriver&)>& startAndCheck,
                 const std::function<void(GameDriver&, int frame, int kill)>& play);
