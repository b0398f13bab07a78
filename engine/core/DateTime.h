#pragma once

#include "engine/core/Time.h"

#include <compare>
#include <string>
#include <string_view>

namespace engine {

/// A date and a time of day, in the ticks of `Clock`. Those that are stored or compared are UTC.
struct DateTime {
    std::int64_t ticks = 0; ///< 0 is the first of January of the year 1, and stands for "never".

    /// Throws `std::out_of_range` when there is no such day or time.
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
    /// The same moment as clocks on this device's wall show it.
    DateTime ToLocal() const;

    /// "01/31/2025 13:05:09", as files have it.
    std::string ToText() const { return Format("%m/%d/%4Y %H:%M:%S"); } // 4 digits, also for "never"
    void FromText(std::string_view text);                               ///< Throws `std::invalid_argument`.
    /// By a pattern of `strftime`, in English.
    std::string Format(const char* pattern) const;

    auto operator<=>(const DateTime&) const = default;
};

} // namespace engine
