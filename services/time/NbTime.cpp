/*
 * Reads the current time from the replies of NTP, NIST and HTTP servers, and converts Unix
 * milliseconds. The NTP methods are a pair: the stamp given to `NtpRequest` must also be passed
 * with the reply, which is refused if it carries another. The parsers check a reply's form before
 * they use its fields, and refuse it with `std::invalid_argument`.
 */
#include "services/time/NbTime.h"

#include "engine/core/Text.h"

#include <algorithm>
#include <array>
#include <stdexcept>

namespace text = engine::text;
using engine::DateTime;

namespace {

constexpr std::size_t ntpSize = 48;
constexpr std::size_t echoedStamp = 24, transmitted = 40; // positions in a message

std::uint64_t Number(std::string_view bytes, std::size_t at, std::size_t length) {
    std::uint64_t number = 0;
    // The first byte is the highest, so 1 and 2 give 258. Without the cast, a byte from 0x80 up
    // could be negative and set all higher bits. The caller checks that the bytes exist.
    for (std::size_t i = 0; i < length; ++i) number = number << 8 | static_cast<unsigned char>(bytes[at + i]);
    return number;
}

int Digits(std::string_view piece) { return static_cast<int>(text::ParseInt(piece)); }

/// Returns the three numbers of a date or time, such as "24-01-31".
std::array<int, 3> Three(std::string_view piece, char separator) {
    const auto pieces = text::Split(piece, separator);
    if (pieces.size() != 3) throw std::invalid_argument("expected three numbers");
    return {Digits(pieces[0]), Digits(pieces[1]), Digits(pieces[2])};
}

DateTime Date(int year, int month, int day, const std::array<int, 3>& time) {
    try {
        return DateTime::Of(year, month, day, time[0], time[1], time[2]);
    } catch (const std::out_of_range& error) {
        // An impossible date, such as February 30, is thus refused with the same type of exception
        // as a malformed reply.
        throw std::invalid_argument(error.what());
    }
}

} // namespace

DateTime NbTime::GetTimeFromUtcMillis(std::int64_t millis) {
    constexpr std::int64_t latest = 253'402'300'799'999; // the end of the year 9999
    // The range is checked before the multiplication, which a huge value could overflow. Outside
    // it, the result is a default `DateTime`, not an exception.
    if (millis < 0 || millis > latest) return {};
    return {engine::Clock::ticksAtUnixEpoch + millis * engine::Clock::ticksPerMillisecond};
}

std::string NbTime::NtpRequest(std::uint64_t stamp) {
    std::string request(ntpSize, '\0');
    request[0] = 0x1B; // version 3, from a client
    // The highest byte goes first, with shifts from 56 down to 0. An NTP server copies these eight
    // bytes to position 24 of its reply.
    for (int i = 0; i < 8; ++i) request[transmitted + i] = static_cast<char>(stamp >> (56 - 8 * i));
    return request;
}

DateTime NbTime::GetDateTimeFromNtpResponse(std::string_view reply, std::uint64_t stamp) {
    const auto refuse = [](const char* why) { throw std::invalid_argument(why); };
    if (reply.size() < ntpSize) refuse("the reply is too short");
    const auto first = static_cast<unsigned char>(reply[0]);
    const auto stratum = static_cast<unsigned char>(reply[1]);
    // The low three bits are the mode, where 4 is a server, and the top two are 3 if the clock
    // isn't synchronized. So 0x1C passes, but 0xDC doesn't.
    if ((first & 7) != 4 || first >> 6 == 3) refuse("not a reply from a server with a synchronized clock");
    if (stratum < 1 || stratum > 15) refuse("the server doesn't know the time");
    if (Number(reply, echoedStamp, 8) != stamp) refuse("the reply belongs to another request");

    std::uint64_t seconds = Number(reply, transmitted, 4);
    const std::uint64_t fraction = Number(reply, transmitted + 4, 4);
    if (seconds == 0) refuse("the time is missing");
    // Values with the top bit clear are taken as later than the restart, so 1 becomes
    // 4,294,967,297 seconds after 1900. The others stay as they are, which covers 1968 to 2104.
    if (seconds < 1u << 31) seconds += 1ull << 32; // the count starts again from 0 in 2036
    const DateTime start = DateTime::Of(1900, 1, 1);
    // The fraction counts parts of 2^32 of a second: 0x80000000 * 1000 >> 32 is 500 milliseconds.
    // The rest is cut off.
    return {start.ticks + static_cast<std::int64_t>(seconds) * engine::Clock::ticksPerSecond +
            static_cast<std::int64_t>(fraction * 1000 >> 32) * engine::Clock::ticksPerMillisecond};
}

DateTime NbTime::GetDateTimeFromNistResponse(std::string_view reply) {
    if (reply.empty()) throw std::invalid_argument("serverResponse is null or empty");
    // In "59898 22-11-15 12:45:26 00 0 0", piece 1 is the date, 2 the time and 5 the server's
    // health. A line break before the text would spoil the first piece, so it is trimmed.
    const auto pieces = text::Split(text::Trim(reply), ' ');
    if (pieces.size() < 6) throw std::invalid_argument("serverResponse does not have enough spaces");
    if (pieces[5] != "0") throw std::invalid_argument("serverResponse is not healthy");
    const auto [year, month, day] = Three(pieces[1], '-');
    // The year has two digits, so 22 means 2022.
    return Date(2000 + year, month, day, Three(pieces[2], ':'));
}

DateTime NbTime::GetDateTimeFromHttpResponse(std::string_view head) {
    // "Date: Tue, 15 Nov 2022 12:45:26 GMT"
    for (const std::string_view line : text::Split(head, '\n')) {
        const std::size_t colon = line.find(':');
        if (colon == std::string_view::npos || !text::EqualsIgnoreCase(line.substr(0, colon), "date")) continue;
        // Lines end with "\r\n" in HTTP, and trimming removes the '\r' that splitting leaves. The
        // example gives six pieces, from "Tue," to "GMT".
        const auto pieces = text::Split(text::Trim(line.substr(colon + 1)), ' ');
        constexpr std::string_view months = "JanFebMarAprMayJunJulAugSepOctNovDec";
        if (pieces.size() != 6 || pieces[2].size() != 3) break;
        const std::size_t month = months.find(pieces[2]);
        // "Nov" is found at 30, which gives month 30 / 3 + 1 = 11. A match across two names, such
        // as "anF" at 1, isn't a multiple of 3. A malformed date ends the search, and no later
        // line is tried.
        if (month == std::string_view::npos || month % 3 != 0) break;
        return Date(Digits(pieces[3]), static_cast<int>(month / 3) + 1, Digits(pieces[1]), Three(pieces[4], ':'));
    }
    throw std::invalid_argument("the response has no date");
}
