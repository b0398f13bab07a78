/*
 * Converts between tick counts and calendar dates, clock times and text. The calendar arithmetic
 * is left to std::chrono, which counts days from 1970, so Calendar and DaysOf shift day numbers by
 * the same constant in opposite directions. Separate numbers are checked in Of, which FromText
 * also uses once the text has the right shape. Format goes the other way and fills a C time
 * structure from the parts.
 */
#include "engine/core/DateTime.h"

#include "engine/core/Text.h"

#include <array>
#include <chrono>
#include <cmath>
#include <ctime>
#include <fmt/core.h>
#include <stdexcept>

namespace engine {
namespace {

constexpr std::int64_t daysAtUnixEpoch = Clock::ticksAtUnixEpoch / Clock::ticksPerDay;

std::chrono::year_month_day Calendar(std::int64_t ticks) {
    return std::chrono::sys_days(std::chrono::days(ticks / Clock::ticksPerDay - daysAtUnixEpoch));
}

std::int64_t DaysOf(std::chrono::year_month_day date) {
    return std::chrono::sys_days(date).time_since_epoch().count() + daysAtUnixEpoch;
}

} // namespace

DateTime DateTime::Of(int year, int month, int day, int hour, int minute, int second) {
    const std::chrono::year_month_day date(std::chrono::year(year), std::chrono::month(static_cast<unsigned>(month)),
                                           std::chrono::day(static_cast<unsigned>(day)));
    const bool sound = year >= 1 && year <= 9999 && date.ok() && hour >= 0 && hour < 24 && minute >= 0 && minute < 60 &&
                       second >= 0 && second < 60;
    if (!sound)
        throw std::out_of_range(
            fmt::format("Invalid date or time: {}-{}-{} {}:{}:{}", year, month, day, hour, minute, second));
    return {DaysOf(date) * Clock::ticksPerDay + ((hour * 60 + minute) * 60LL + second) * Clock::ticksPerSecond};
}

DateTime DateTime::FromUnix(double seconds) { return DateTime{Clock::ticksAtUnixEpoch}.AddSeconds(seconds); }

int DateTime::Year() const { return static_cast<int>(Calendar(ticks).year()); }
int DateTime::Month() const { return static_cast<int>(static_cast<unsigned>(Calendar(ticks).month())); }
int DateTime::Day() const { return static_cast<int>(static_cast<unsigned>(Calendar(ticks).day())); }
int DateTime::DayOfYear() const {
    const auto first = std::chrono::year_month_day(Calendar(ticks).year(), std::chrono::January, std::chrono::day(1));
    // Counts whole days since 1 January and adds one, because the first day is 1: 1 February gives
    // 31 + 1 = 32.
    return static_cast<int>(ticks / Clock::ticksPerDay - DaysOf(first)) + 1;
}

DateTime DateTime::AddSeconds(double seconds) const {
    // Only the added amount passes through floating point, so the ticks counted so far keep their
    // full precision.
    return {ticks + static_cast<std::int64_t>(std::llround(seconds * Clock::ticksPerSecond))};
}

DateTime DateTime::ToLocal() const {
    const std::time_t unix = (ticks - Clock::ticksAtUnixEpoch) / Clock::ticksPerSecond;
    std::tm local{};
    localtime_r(&unix, &local);
    // The offset is the one in force at that moment, in seconds, so it includes daylight saving.
    // Adding it to the original ticks keeps the fraction of a second that the division dropped.
    return {ticks + local.tm_gmtoff * Clock::ticksPerSecond};
}

void DateTime::FromText(std::string_view text) {
    // Accept only the exact format of `ToText`.
    constexpr std::string_view shape = "00/00/0000 00:00:00";
    bool fits = text.size() == shape.size();
    for (std::size_t i = 0; fits && i < shape.size(); ++i)
        fits = shape[i] == '0' ? text[i] >= '0' && text[i] <= '9' : text[i] == shape[i];
    if (!fits) throw std::invalid_argument(fmt::format("\"{}\" isn't a date", text));
    const auto number = [&](std::size_t at, std::size_t length) {
        return static_cast<int>(text::ParseInt(text.substr(at, length)));
    };
    try {
        *this = Of(number(6, 4), number(0, 2), number(3, 2), number(11, 2), number(14, 2), number(17, 2));
    } catch (const std::out_of_range& error) {
        // Of rejects a date such as 02/30/2025 with a different exception type from the one this
        // method promises.
        throw std::invalid_argument(error.what());
    }
}

std::string DateTime::Format(const char* pattern) const {
    std::tm parts{};
    // The C structure counts years from 1900, and months and days of the year from 0.
    parts.tm_year = Year() - 1900;
    parts.tm_mon = Month() - 1;
    parts.tm_mday = Day();
    parts.tm_hour = Hour();
    parts.tm_min = Minute();
    parts.tm_sec = Second();
    parts.tm_wday = DayOfWeek();
    parts.tm_yday = DayOfYear() - 1;
    std::array<char, 128> buffer{}; // strftime uses the C locale, since the game never changes it
    // If the result and its final zero don't fit in the buffer, strftime returns 0 and the string
    // is empty.
    return {buffer.data(), std::strftime(buffer.data(), buffer.size(), pattern, &parts)};
}

} // namespace engine
