/*
 * Writes a number of seconds as a countdown with the unit letters of a language. Fractions of a
 * second are dropped, the rest is split into units, and its size decides which units are shown.
 * `WriteCountdown` handles the simple formats itself and passes the custom ones on to
 * `ToCustomString`, whose style decides on days and negative values.
 */
#include "game/core/texts/CountdownText.h"

#include "game/core/texts/LocalizationManager.h"

#include <cmath>
#include <cstdint>
#include <fmt/format.h>

namespace {

struct Letters {
    std::string_view language;
    std::string_view day, hour, minute, second;
};
constexpr Letters letters[] = {{"DE", "T", "h", "m", "s"},
                               {"FR", "j", "h", "m", "s"},
                               {"HI", "दि", "घं", "मि", "से."},
                               {"ZH", "天", "小时", "分", "秒"}};
constexpr Letters everywhereElse{"", "d", "h", "m", "s"};

// Languages without a row of their own get the letters of `everywhereElse`. Codes must match in
// case.
const Letters& LettersOf(std::string_view language) {
    for (const Letters& each : letters)
        if (each.language == language) return each;
    return everywhereElse;
}

// The sign of the small part is written apart, because `{:02}` would count it in the width. With
// negatives allowed, -65 seconds thus give "-1m -05s".
std::string Pair(std::int64_t large, std::string_view largeLetter, std::int64_t small, std::string_view smallLetter) {
    return fmt::format("{}{} {}{:02}{}", large, largeLetter, small < 0 ? "-" : "", std::abs(small), smallLetter);
}

} // namespace

std::string ToCustomString(double seconds, std::string_view languageCode, const CountdownStyle& style) {
    // All parts have the same sign as `whole`.
    const auto whole = static_cast<std::int64_t>(seconds);
    const std::int64_t days = whole / 86400, hours = whole / 3600 % 24, minutes = whole / 60 % 60;
    const auto shown = [&](std::int64_t value) {
        return style.allowNegatives ? value : std::max<std::int64_t>(value, 0);
    };
    const Letters& letter = LettersOf(languageCode);

    // 191,220 seconds are 2 days, 5 hours and 7 minutes: "2d 05h" here, or "53h 07m" from the next
    // case.
    if (days > style.minDays && !style.showDaysAsHours) return Pair(days, letter.day, shown(hours), letter.hour);
    // The second condition catches whole days that `minDays` keeps out of the case above. Without
    // it, those days would be missing from the text.
    if (days > style.minDays || days >= 1)
        return Pair(days * 24 + shown(hours), letter.hour, shown(minutes), letter.minute);
    // With the default style, time below zero ends up here as well, and `shown` turns it into "0m
    // 00s".
    if (hours < 1 && minutes < 1) return Pair(shown(minutes), letter.minute, shown(whole % 60), letter.second);
    return Pair(shown(hours), letter.hour, shown(minutes), letter.minute);
}

std::string ToCustomString(double seconds, const CountdownStyle& style) {
    return ToCustomString(seconds, LocalizationManager::CurrentLanguage().languageCode, style);
}

std::string WriteCountdown(double seconds, CountdownFormat format) {
    const auto whole = static_cast<std::int64_t>(std::max(seconds, 0.0));
    const std::int64_t hours = whole / 3600, minutes = whole / 60 % 60;
    const std::string& language = LocalizationManager::CurrentLanguage().languageCode;
    const Letters& letter = LettersOf(language);
    switch (format) {
    case CountdownFormat::TwoUnits:
        if (hours >= 24) return fmt::format("{}{} {}{}", hours / 24, letter.day, hours % 24, letter.hour);
        [[fallthrough]];
    case CountdownFormat::HoursOrMinutes:
        return hours > 0 ? fmt::format("{}{} {}{}", hours, letter.hour, minutes, letter.minute)
                         : fmt::format("{}{} {}{}", minutes, letter.minute, whole % 60, letter.second);
    case CountdownFormat::HoursAndMinutes:
        return whole >= 60 ? fmt::format("{}{}, {}{}", hours, letter.hour, minutes, letter.minute)
                           : fmt::format("{}{}", whole, letter.second);
    case CountdownFormat::Custom: return ToCustomString(seconds, language);
    case CountdownFormat::CustomWithDays: return ToCustomString(seconds, language, {.showDaysAsHours = false});
    case CountdownFormat::Clock: break;
    }
    // Hours are not wrapped at a day: 191,229 seconds give "53:07:09".
    return fmt::format("{:02}:{:02}:{:02}", hours, minutes, whole % 60);
}
