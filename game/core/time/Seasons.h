#pragma once

#include "engine/core/DateTime.h"

/// Seasons are calendar months (UTC), counted from the game's first month.
namespace Seasons {
int Of(engine::DateTime date);
int Current();
int MonthOf(int season); ///< 1 for January.
} // namespace Seasons
