#pragma once

#include <source_location>
#include <string>
#include <string_view>

/// Reports for the developers: a line in the log and, with the place that reports it, an entry in the crash reports.
/// Nothing here ever throws.
namespace FirebaseLog {

[[gnu::noinline]] void Error(std::string_view message, std::source_location from = std::source_location::current());
[[gnu::noinline]] void Warn(std::string_view message, std::source_location from = std::source_location::current());
[[gnu::noinline]] void Debug(std::string_view message, std::source_location from = std::source_location::current());

/// A fact that all later crash reports carry.
void SetKey(const std::string& key, const std::string& value);
/// A line that the next crash report shows among the last things that happened. It doesn't go to the log.
void CrashlyticsLog(std::string_view message);

} // namespace FirebaseLog
