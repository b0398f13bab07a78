#pragma once

#include "engine/core/DateTime.h"

/// Simulates a player who pays nothing and collects free goods, day after day. A bot really plays their matches, and
/// each day starts the game again on the same folder.
namespace Year {

struct Settings {
    engine::DateTime from;
    int days = 0, matchesPerDay = 0, seed = 1;
    /// How many of the day's matches are in events. The player never pays gems to enter one.
    int eventMatchesPerDay = 0;
};

/// Prints the player's months, the sources and uses of their goods, and the result of each quest. Returns false if it
/// has found a fault: goods changed without a source, a season started with the wrong trophies, points or goods, a day
/// couldn't be played, an evening had no open quest, no recommended deck was complete or, over a whole year, a quest
/// was never finished.
bool Play(const Settings& settings);

} // namespace Year
