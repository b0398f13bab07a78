#pragma once

#include "services/backend/Caller.h"
#include "services/backend/protocol/Messages.h"

/// The backend's small functions, which games call by their paths.
namespace services::backend::Functions {

constexpr const char* timeNow = "/api/nowtime"; ///< Returns the Unix time in milliseconds. Needs no database.
constexpr const char* alert = "/api/alert";

/// Runs a function. Throws `RefusedRequest` if there is none at this path.
Reply Serve(Context& context, const Call& request);

/// Keeps only the newest reports.
void RemoveOldReports(Store& store);

/// What a game has sent to one of the functions that only store reports.
struct Report {
    std::int64_t atMs = 0;
    std::string player, text;
};
/// Returns the newest reports, oldest first.
std::vector<Report> NewestReports(Store& store, std::string_view function, std::int64_t count);

} // namespace services::backend::Functions
