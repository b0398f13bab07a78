#pragma once

#include "game/challenge/ChallengeDate.h"

#include <optional>

/// The day that is selected on the calendar. Completing a challenge marks this day.
class CalendarGameDate {
public:
    /// Returns the selected day, or the day of the current challenge if none is selected.
    static ChallengeDate Get();
    static void Set(ChallengeDate date) { chosen = date; }
    static void Clear() { chosen.reset(); }

private:
    inline static std::optional<ChallengeDate> chosen;
};
