#pragma once

#include <source_location>
#include <string>
#include <string_view>

/// Reports for the developers. Each is written to the log and, with its place in the source, to the crash reports.
/// These functions never throw.
namespace FirebaseLog {

[[gnu::noinline]] void Error(std::string_view message, std::source_location from = std::source_location::current());
[[gnu::noinline]] void Warn(std::string_view message, std::source_location from = std::source_location::current());
[[gnu::noinline]] void Debug(std::string_view message, std::source_location from = std::source_location::current());

/// Adds a fact to all later crash reports.
void SetKey(const std::string& key, const std::string& value);
/// Adds a line to the recent events that later crash reports list. Doesn't write to the log.
void CrashlyticsLog(std::string_view message);

} // namespace FirebaseLog
