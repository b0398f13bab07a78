#pragma once

#include "engine/core/DateTime.h"

/// Questions about days that begin at an hour of the game's clock.
namespace DateTimeExtension {

/// Whether a time in UTC is past today's reset.
bool HasPassedResetTime(engine::DateTime dateUtc, int resetHour);
engine::DateTime GetNextResetTime(int resetHour);
/// The first day of the month before.
engine::DateTime GetPreviousMonth(engine::DateTime date);

} // namespace DateTimeExtension
