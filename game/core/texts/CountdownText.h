#pragma once

#include <string>
#include <string_view>

struct CountdownStyle {
    bool showDaysAsHours = true; ///< "53h 07m" rather than "2d 05h".
    int minDays = 0;             ///< As many days, and fewer, are always shown as hours.
    bool allowNegatives = false; ///< Time that is over counts on below zero, instead of standing at "0m 00s".
};

/// How long something still takes: "2d 05h", "3h 04m" or, in the last minute, "0m 45s".
/// The letters are those of the language with this code.
std::string ToCustomString(double seconds, std::string_view languageCode, const CountdownStyle& style = {});
/// In the player's language.
std::string ToCustomString(double seconds, const CountdownStyle& style = {});

enum class CountdownFormat {
    TwoUnits,        ///< The two largest: "2d 5h", "3h 4m", "4m 9s".
    HoursOrMinutes,  ///< "53h 7m", and in the last hour "4m 9s".
    HoursAndMinutes, ///< "53h, 7m", and in the last minute "45s".
    Custom,          ///< `ToCustomString`: "53h 07m".
    CustomWithDays,  ///< `ToCustomString`: "2d 05h".
    Clock,           ///< "53:07:09".
};
/// With the units of the player's language. Time that is over stands at zero.
std::string WriteCountdown(double seconds, CountdownFormat format = CountdownFormat::TwoUnits);
