#pragma once

#include "engine/core/DateTime.h"
#include "engine/core/Event.h"
#include "engine/core/Routine.h"

/// Tells the menu's rules that the game's clock has moved on, since a game may stay open for weeks.
///
/// The events only say "look again": a rule compares the time with what it has stored, as it does after a start. A leap
/// over many days raises each event once, and a clock that is set back raises none but `onSecond`.
class Calendar {
public:
    inline static engine::Event<> onSecond;
    inline static engine::Event<> onNewDay;    ///< At midnight UTC.
    inline static engine::Event<> onNewWeek;   ///< On Monday, after `onNewDay`.
    inline static engine::Event<> onNewSeason; ///< On the first of a month, after the others.

    static engine::DateTime NextDay();
    static engine::DateTime NextWeek();
    static engine::DateTime NextSeason();
    /// Below 0 once it has passed.
    static double SecondsUntil(engine::DateTime time);
    /// For routines: goes on when the clock shows this time or a later one.
    static engine::UntilAwaiter At(engine::DateTime time);

    /// Once a frame.
    static void Look();
};
