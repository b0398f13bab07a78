#pragma once

#include "engine/core/DateTime.h"

#include <string>

/// A day in the calendar.
struct ChallengeDate {
    int year = 1, month = 1, day = 1;

    /// Returns the date of `time`, without converting its time zone.
    static ChallengeDate Of(engine::DateTime time) { return {time.Year(), time.Month(), time.Day()}; }
    /// These return today's date by the game's clock or by the device's.
    static ChallengeDate Today();
    static ChallengeDate DeviceToday();

    bool IsPossible() const;
    /// Throws if the date doesn't exist.
    engine::DateTime Midnight() const { return engine::DateTime::Of(year, month, day); }
    int DaysInMonth() const;
    /// Returns the first day of this month, or of the month that is `monthsLater` months after it.
    ChallengeDate FirstOfMonth(int monthsLater = 0) const;
    /// Returns the English name, which is also the tag of the translated text.
    std::string MonthName() const;

    // Stored data uses these as keys, so their inconsistent padding must stay.
    std::string FormatAsSaveKey() const;
    std::string FormatAsMappingKey() const;
    std::string FormatAsMedalKey() const;
    std::string GetChallengeKey() const; ///< Without padding.
    std::string CreateFileName() const { return MonthName() + " " + std::to_string(year) + ".txt"; }

    auto operator<=>(const ChallengeDate&) const = default;
};
