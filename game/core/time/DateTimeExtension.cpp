/*
 * Derives reset times, weekdays and months from midnight of a date, taking today from the game's
 * clock.
 */
#include "game/core/time/DateTimeExtension.h"

#include "game/core/NbGameManager.h"

using engine::DateTime;

bool DateTimeExtension::HasPassedResetTime(DateTime dateUtc, int resetHour) {
    return dateUtc >= NbGameManager::GetUtcNow().Midnight().AddHours(resetHour);
}

DateTime DateTimeExtension::GetNextResetTime(int resetHour) {
    const DateTime now = NbGameManager::GetUtcNow();
    return now.Midnight().AddDays(now.Hour() < resetHour ? 0 : 1).AddHours(resetHour);
}

DateTime DateTimeExtension::GetNextWeekday(DateTime date, int dayOfWeek) {
    const int days = dayOfWeek - date.DayOfWeek();
    // The result is 1 to 7 days ahead: from Wednesday (3) to Monday (1) it is -2 + 7 = 5, and from
    // Monday to Monday 7.
    return date.Midnight().AddDays(days > 0 ? days : days + 7);
}

DateTime DateTimeExtension::GetPreviousMonth(DateTime date) {
    return date.Month() == 1 ? DateTime::Of(date.Year() - 1, 12, 1) : DateTime::Of(date.Year(), date.Month() - 1, 1);
}
