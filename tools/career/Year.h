#pragma once

#include "engine/core/DateTime.h"

/// A player who pays nothing and collects everything, day after day. The planner really fights his matches, and each
/// day is a new start of the game on the same folder.
namespace Year {

struct Settings {
    engine::DateTime from;
    int days = 0, matchesPerDay = 0, seed = 1;
    int eventMatchesPerDay = 0; ///< Of those. He enters what is free or costs a ticket, and Mirror last.
};

/// Prints his months, where his goods came from and went, and how each quest fared. False when goods changed without
/// a source, a season's change took too much, or, over a whole year, a quest was never finished.
bool Play(const Settings& settings);

} // namespace Year
