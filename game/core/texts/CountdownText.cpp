#include "game/core/texts/CountdownText.h"

#include "game/core/texts/LocalizationManager.h"

#include <cmath>
#include <cstdint>
#include <fmt/format.h>

namespace {

struct Letters {
    std::string_view language;
    char day, hour, second;
};
constexpr Letters letters[] = {{"DE", 't', 's', 'z'}, {"FR", 'j', 'h', 's'}};
constexpr Letters everywhereElse{"", 'd', 'h', 's'};

const Letters& LettersOf(std::string_view language) {
    for (const Letters& each : letters)
        if (each.language == language) return each;
    return everywhereElse;
}

std::string Pair(std::int64_t large, char largeLetter, std::int64_t small, char smallLetter) {
    return fmt::format("{}{} {}{:02}{}", large, largeLetter, small < 0 ? "-" : "", std::abs(small), smallLetter);
}

} // namespace

std::string ToCustomString(double seconds, std::string_view languageCode, const CountdownStyle& style) {
    // All parts carry the sign of the whole.
    const auto whole = static_cast<std::int64_t>(seconds);
    const std::int64_t days = whole / 86400, hours = whole / 3600 % 24, minutes = whole / 60 % 60;
    const auto shown = [&](std::int64_t value) {
        return style.allowNegatives ? value : std::max<std::int64_t>(value, 0);
    };
    const Letters& letter = LettersOf(languageCode);

    if (days > style.minDays && !style.showDaysAsHours) return Pair(days, letter.day, shown(hours), letter.hour);
    if (days > style.minDays || days >= 1) return Pair(days * 24 + shown(hours), letter.hour, shown(minutes), 'm');
    if (hours < 1 && minutes < 1) return Pair(shown(minutes), 'm', shown(whole % 60), letter.second);
    return Pair(shown(hours), letter.hour, shown(minutes), 'm');
}

std::string ToCustomString(double seconds, const CountdownStyle& style) {
    return ToCustomString(seconds, LocalizationManager::CurrentLanguage().languageCode, style);
}
