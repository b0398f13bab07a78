#pragma once

#include "engine/core/DateTime.h"

/// Seasons are calendar months (UTC). Season 0 is July 2021.
namespace Seasons {
int Of(engine::DateTime date);
int Current();
int MonthOf(int season); ///< 1 for January.
} // namespace Seasons
