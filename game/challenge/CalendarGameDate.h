#pragma once

#include "game/challenge/ChallengeDate.h"

#include <optional>

/// The day that the player has chosen on the calendar. Completing a challenge marks this day.
class CalendarGameDate {
public:
    /// Returns the chosen day, or the day of the current challenge if none is chosen.
    static ChallengeDate Get();
    static void Set(ChallengeDate date) { chosen = date; }
    static void Clear() { chosen.reset(); }

private:
    inline static std::optional<ChallengeDate> chosen;
};
