#pragma once

#include "engine/core/DateTime.h"

/// Questions about days, some of which begin at an hour of the game's clock.
namespace DateTimeExtension {

/// Whether a time in UTC is past today's reset.
bool HasPassedResetTime(engine::DateTime dateUtc, int resetHour);
engine::DateTime GetNextResetTime(int resetHour);
/// Midnight of the first day after a date that falls on this weekday. 0 is Sunday.
engine::DateTime GetNextWeekday(engine::DateTime date, int dayOfWeek);
/// The first day of the month before.
engine::DateTime GetPreviousMonth(engine::DateTime date);

} // namespace DateTimeExtension
