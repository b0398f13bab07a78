#pragma once

#include "services/backend/Caller.h"
#include "services/backend/protocol/Messages.h"

/// The backend's small services, by their paths.
namespace services::backend::Functions {

/// Answers Unix milliseconds, and needs no database.
constexpr const char* timeNow = "/api/nowtime";
constexpr const char* alert = "/api/alert";

/// Throws a `RefusedRequest`.
Reply Serve(Context& context, const Call& request);
void AddLocks(const Call& request, std::vector<std::string>& locks);

/// What games have posted to one of the functions that only keep it.
struct Report {
    std::int64_t atMs = 0;
    std::string player, text;
};
/// The oldest of them first.
std::vector<Report> NewestReports(Store& store, std::string_view function, std::int64_t count);

} // namespace services::backend::Functions
