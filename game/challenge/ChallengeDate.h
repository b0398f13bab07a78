#pragma once

#include "engine/core/DateTime.h"

#include <string>

/// A day on the player's own calendar, in the time zone of his device.
struct ChallengeDate {
    int year = 1, month = 1, day = 1;

    /// The day that this time shows, as it stands.
    static ChallengeDate Of(engine::DateTime time) { return {time.Year(), time.Month(), time.Day()}; }
    /// By the game's clock.
    static ChallengeDate Today();
    static ChallengeDate DeviceToday();

    bool IsPossible() const;
    /// Throws when there is no such day.
    engine::DateTime Midnight() const { return engine::DateTime::Of(year, month, day); }
    int DaysInMonth() const;
    /// The first day of this month, or of the one so many months later.
    ChallengeDate FirstOfMonth(int monthsLater = 0) const;
    /// In English, and also the tag of its text.
    std::string MonthName() const;

    // Stored data is found by these, so their odd paddings must stay.
    std::string FormatAsSaveKey() const;
    std::string FormatAsMappingKey() const;
    std::string FormatAsMedalKey() const;
    std::string GetChallengeKey() const; ///< Without any padding.
    std::string CreateFileName() const { return MonthName() + " " + std::to_string(year) + ".txt"; }

    auto operator<=>(const ChallengeDate&) const = default;
};
