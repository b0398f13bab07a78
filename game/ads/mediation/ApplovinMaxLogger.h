#pragma once

#include <string_view>

/// Logs the steps of the mediation, if a tester has switched that on.
namespace ApplovinMaxLogger {

bool ShowLogs();
void Log(std::string_view message);
/// Makes the next call read the switch again.
void ClearCache();

} // namespace ApplovinMaxLogger
