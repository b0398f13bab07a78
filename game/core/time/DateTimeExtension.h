#pragma once

#include "engine/core/DateTime.h"

/// Calculations with dates, and with the hour at which something is reset each day.
namespace DateTimeExtension {

/// Returns whether a time in UTC is past today's reset.
bool HasPassedResetTime(engine::DateTime dateUtc, int resetHour);
engine::DateTime GetNextResetTime(int resetHour);
/// Returns midnight of the next day after `date` that falls on this weekday. 0 is Sunday.
engine::DateTime GetNextWeekday(engine::DateTime date, int dayOfWeek);
/// Returns the first day of the previous month.
engine::DateTime GetPreviousMonth(engine::DateTime date);

} // namespace DateTimeExtension
