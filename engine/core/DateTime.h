#pragma once

#include "engine/core/Time.h"

#include <compare>
#include <string>
#include <string_view>

namespace engine {

/// A date and time of day, in `Clock` ticks, usually in UTC.
struct DateTime {
    std::int64_t ticks = 0; ///< 0 is 1 January of the year 1, and means "never".

    /// Throws `std::out_of_range` if there is no such date or time.
    static DateTime Of(int year, int month, int day, int hour = 0, int minute = 0, int second = 0);
    static DateTime FromUnix(double seconds);

    int Year() const;
    int Month() const; ///< 1 to 12.
    int Day() const;   ///< 1 to 31.
    int Hour() const { return static_cast<int>(ticks / Clock::ticksPerHour % 24); }
    int Minute() const { return static_cast<int>(ticks / Clock::ticksPerMinute % 60); }
    int Second() const { return static_cast<int>(ticks / Clock::ticksPerSecond % 60); }
    int DayOfWeek() const { return static_cast<int>((ticks / Clock::ticksPerDay + 1) % 7); } ///< 0 is Sunday.
    int DayOfYear() const;
    DateTime Midnight() const { return {ticks - ticks % Clock::ticksPerDay}; }

    DateTime AddDays(double days) const { return AddSeconds(days * 86400); }
    DateTime AddHours(double hours) const { return AddSeconds(hours * 3600); }
    DateTime AddMinutes(double minutes) const { return AddSeconds(minutes * 60); }
    DateTime AddSeconds(double seconds) const;
    double SecondsSince(DateTime earlier) const {
        return static_cast<double>(ticks - earlier.ticks) / Clock::ticksPerSecond;
    }
    /// Returns the same moment in this device's time zone.
    DateTime ToLocal() const;

    /// Returns the date in a format that files use: "01/31/2025 13:05:09".
    std::string ToText() const { return Format("%m/%d/%4Y %H:%M:%S"); } // %4Y pads the year of "never" to 4 digits
    void FromText(std::string_view text);                               ///< Throws `std::invalid_argument`.
    /// Formats the date with a `strftime` pattern, in English.
    std::string Format(const char* pattern) const;

    auto operator<=>(const DateTime&) const = default;
};

} // namespace engine
