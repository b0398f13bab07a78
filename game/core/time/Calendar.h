#pragma once

#include "engine/core/DateTime.h"
#include "engine/core/Event.h"

/// Raises events when the game's clock has moved on, since a game may stay open for weeks.
///
/// The events only mean "check again": a rule compares the time with what it has stored, as it does after a start. A
/// jump over many days raises each event at most once, whether the clock moved forwards or backwards.
class Calendar {
public:
    inline static engine::Event<> onSecond;
    inline static engine::Event<> onNewDay;    ///< At midnight UTC.
    inline static engine::Event<> onNewWeek;   ///< On Monday, after `onNewDay`.
    inline static engine::Event<> onNewSeason; ///< On the first of a month, after `onNewWeek`.

    static engine::DateTime NextDay();
    static engine::DateTime NextSeason();
    /// Returns a number below 0 if the time has passed.
    static double SecondsUntil(engine::DateTime time);

    /// Sets a stored time to now if it is further ahead than it can be. Such a time was stored while the clock was
    /// wrong, and a rule would wait for it. Returns whether the time has changed and must be stored again.
    static bool CorrectIfAhead(std::int64_t& ticks, double secondsItMayLieAhead = 0);

    /// Called once per frame.
    static void RaiseDueEvents();
};
