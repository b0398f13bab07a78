#pragma once

#include <string_view>

/// The mediation's steps, in the log while a tester has switched that on.
namespace ApplovinMaxLogger {

bool ShowLogs();
void Log(std::string_view message);
/// The switch is read again.
void ClearCache();

} // namespace ApplovinMaxLogger
