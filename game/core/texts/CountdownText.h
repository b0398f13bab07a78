#pragma once

#include <string>
#include <string_view>

struct CountdownStyle {
    bool showDaysAsHours = true; ///< "53h 07m" rather than "2d 05h".
    int minDays = 0;             ///< Up to this many days are always shown as hours.
    bool allowNegatives = false; ///< Continues below zero instead of stopping at "0m 00s".
};

/// Formats the time left: "53h 07m" or, in the last minute, "0m 45s". The letters for the units are those of the
/// language with this code.
std::string ToCustomString(double seconds, std::string_view languageCode, const CountdownStyle& style = {});
/// Works like the function above, but uses the letters of the player's language.
std::string ToCustomString(double seconds, const CountdownStyle& style = {});

enum class CountdownFormat {
    TwoUnits,        ///< The two largest: "2d 5h", "3h 4m", "4m 9s".
    HoursOrMinutes,  ///< "53h 7m", and in the last hour "4m 9s".
    HoursAndMinutes, ///< "53h, 7m", and in the last minute "45s".
    Custom,          ///< `ToCustomString`: "53h 07m".
    CustomWithDays,  ///< `ToCustomString`: "2d 05h".
    Clock,           ///< "53:07:09".
};
/// Returns the time left in the player's language. It stops at zero.
std::string WriteCountdown(double seconds, CountdownFormat format = CountdownFormat::TwoUnits);
