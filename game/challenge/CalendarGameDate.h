#pragma once

#include "game/challenge/ChallengeDate.h"

#include <optional>

/// The day that is chosen on the calendar, and that a completion marks.
class CalendarGameDate {
public:
    /// While none is chosen, the day of the current challenge.
    static ChallengeDate Get();
    static void Set(ChallengeDate date) { chosen = date; }
    static void Clear() { chosen.reset(); }

private:
    inline static std::optional<ChallengeDate> chosen;
};
