/*
 * Compares the game's clock with the time of the last look, and raises an event for each kind of
 * boundary between them. RaiseDueEvents does nothing until the whole second changes, and the first
 * look raises only onSecond, since there is nothing to compare with.
 */
#include "game/core/time/Calendar.h"

#include "game/core/NbGameManager.h"
#include "game/core/time/DateTimeExtension.h"
#include "game/core/time/NetworkInfo.h"

using engine::DateTime;

namespace {

DateTime DayAfter(DateTime time) { return time.Midnight().AddDays(1); }
DateTime WeekAfter(DateTime time) {
    constexpr int monday = 1;
    return DateTimeExtension::GetNextWeekday(time, monday);
}
// For December, 12 / 12 adds a year and 12 % 12 + 1 gives January. November adds none and gives
// 12.
DateTime MonthAfter(DateTime time) { return DateTime::Of(time.Year() + time.Month() / 12, time.Month() % 12 + 1, 1); }

DateTime lastLook;

} // namespace

DateTime Calendar::NextDay() { return DayAfter(NbGameManager::GetUtcNow()); }
DateTime Calendar::NextSeason() { return MonthAfter(NbGameManager::GetUtcNow()); }

double Calendar::SecondsUntil(DateTime time) { return time.SecondsSince(NbGameManager::GetUtcNow()); }

bool Calendar::CorrectIfAhead(std::int64_t& ticks, double secondsItMayLieAhead) {
    const DateTime now = NbGameManager::GetUtcNow();
    // Until the game's clock is set, `now` comes from the device's clock, which may simply be slow.
    if (!NetworkInfo::IsTimeKnown() || DateTime{ticks} <= now.AddSeconds(secondsItMayLieAhead)) return false;
    ticks = now.ticks;
    return true;
}

void Calendar::RaiseDueEvents() {
    const DateTime now = NbGameManager::GetUtcNow();
    if (now.ticks / engine::Clock::ticksPerSecond == lastLook.ticks / engine::Clock::ticksPerSecond) return;
    // The new time is stored before any event is raised, so a nested call within the same second
    // returns at once.
    const DateTime before = std::exchange(lastLook, now);
    if (before != DateTime() && DayAfter(now) != DayAfter(before)) {
        onNewDay();
        if (WeekAfter(now) != WeekAfter(before)) onNewWeek();
        if (MonthAfter(now) != MonthAfter(before)) onNewSeason();
    }
    onSecond();
}
