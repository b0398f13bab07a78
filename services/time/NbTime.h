#pragma once

#include "engine/core/DateTime.h"

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

/// Gets the UTC time from servers on the internet. The queries block for seconds, so run them on a pool thread. A
/// server may be written as "host:port". If no server returns a time, `GetTimeFromHttp` throws, and the functions for
/// NTP and NIST servers return the empty date.
namespace NbTime {

engine::DateTime GetTimeFromNtpServer(const std::vector<std::string>& servers);
/// Asks up to three of the servers, chosen at random.
engine::DateTime GetTimeFromNistServer(const std::vector<std::string>& servers);
/// Returns the date in a web server's response. Only accepts https, where nobody in between can change it.
engine::DateTime GetTimeFromHttp(const std::string& url);

engine::DateTime GetTimeFromUtcMillis(std::int64_t millis);

/// Returns a query for an NTP server. The reply must contain the same `stamp`.
std::string NtpRequest(std::uint64_t stamp);
// These throw `std::invalid_argument` if the answer is invalid.
engine::DateTime GetDateTimeFromNtpResponse(std::string_view reply, std::uint64_t stamp);
engine::DateTime GetDateTimeFromNistResponse(std::string_view reply);
engine::DateTime GetDateTimeFromHttpResponse(std::string_view head);

} // namespace NbTime
