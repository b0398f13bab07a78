#pragma once

#include "engine/core/DateTime.h"

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

/// Asks servers on the internet what time it is in UTC. The queries block for seconds: run them on a pool thread.
/// A server may be written as "host:port". When no server gave a time, the answer is the empty date.
namespace NbTime {

engine::DateTime GetTimeFromNtpServer(const std::vector<std::string>& servers);
/// Asks three of the servers.
engine::DateTime GetTimeFromNistServer(const std::vector<std::string>& servers);
/// The date that a web server writes over its answer. Only over https: anybody could write another one on the way.
engine::DateTime GetTimeFromHttp(const std::string& url);

engine::DateTime GetTimeFromUtcMillis(std::int64_t millis);

/// The 48 bytes of a query, with a stamp that the reply must bring back.
std::string NtpRequest(std::uint64_t stamp);
// These throw `std::invalid_argument` for anything but a sound answer.
engine::DateTime GetDateTimeFromNtpResponse(std::string_view reply, std::uint64_t stamp);
engine::DateTime GetDateTimeFromNistResponse(std::string_view reply);
engine::DateTime GetDateTimeFromHttpResponse(std::string_view head);

} // namespace NbTime
