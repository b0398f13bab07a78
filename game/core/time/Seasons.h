#pragma once

#include "engine/core/DateTime.h"

/// Seasons are the months of the calendar (UTC), counted from the game's first.
namespace Seasons {
int Of(engine::DateTime date);
int Current();
int MonthOf(int season); ///< From 1.
} // namespace Seasons
