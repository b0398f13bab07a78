#pragma once

#include "engine/core/DateTime.h"
#include "engine/core/Event.h"

/// Tells the menu's rules that the game's clock has moved on, since a game may stay open for weeks.
///
/// The events only say "look again": a rule compares the time with what it has stored, as it does after a start. A leap
/// over many days raises each event once, whether the clock went ahead or back.
class Calendar {
public:
    inline static engine::Event<> onSecond;
    inline static engine::Event<> onNewDay;    ///< At midnight UTC.
    inline static engine::Event<> onNewWeek;   ///< On Monday, after `onNewDay`.
    inline static engine::Event<> onNewSeason; ///< On the first of a month, after the others.

    static engine::DateTime NextDay();
    static engine::DateTime NextSeason();
    /// Below 0 once it has passed.
    static double SecondsUntil(engine::DateTime time);

    /// A rule reads the moment that it has stored through this. What lies further ahead than it may was stored while
    /// the clock was wrong, and would be waited for: it becomes now. True when it did, so that the rule stores it.
    static bool CorrectIfAhead(std::int64_t& ticks, double secondsItMayLieAhead = 0);

    /// Once a frame.
    static void Look();
};
