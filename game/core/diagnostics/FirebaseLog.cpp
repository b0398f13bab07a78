#include "game/core/diagnostics/FirebaseLog.h"

#include "engine/core/Log.h"
#include "services/crashes/CrashReports.h"

#include <cstdlib>
#include <execinfo.h>
#include <filesystem>
#include <memory>

using services::CrashReports;

namespace {

/// The crash service's own failures end here, as lines of the log.
template <class Work> void Guarded(std::string_view what, Work work) {
    try {
        work(CrashReports::Instance());
    } catch (const std::exception& error) {
        engine::Log::Error("{} failed: {}", what, error.what());
    }
}

/// From whoever called the one that wrote, out to the outermost.
std::string Callers() {
    constexpr int thisAndTheLog = 3;
    void* frames[48];
    const int count = backtrace(frames, std::size(frames));
    const std::unique_ptr<char*, decltype(&std::free)> names(backtrace_symbols(frames, count), std::free);
    std::string callers;
    for (int i = thisAndTheLog + 1; names && i < count; ++i) callers += fmt::format(" @ {}", names.get()[i]);
    return callers;
}

void Report(const char* severity, std::string_view message, const std::source_location& from) {
    Guarded("A crash report", [&](CrashReports& reports) {
        reports.SetKey("Log Severity", severity);
        reports.Report(fmt::format("{} @ {}:{}:{}{}", message, std::filesystem::path(from.file_name()).stem().string(),
                                   from.function_name(), from.line(), Callers()));
        reports.SetKey("Log Severity", "");
    });
}

} // namespace

void FirebaseLog::Error(std::string_view message, std::source_location from) {
    engine::Log::Write(engine::Log::Kind::Error, message);
    Report("Error", message, from);
}
void FirebaseLog::Warn(std::string_view message, std::source_location from) {
    engine::Log::Write(engine::Log::Kind::Warning, message);
    Report("Warn", message, from);
}
void FirebaseLog::Debug(std::string_view message, std::source_location from) {
    engine::Log::Write(engine::Log::Kind::Info, message);
    Report("Debug", message, from);
}

void FirebaseLog::SetKey(const std::string& key, const std::string& value) {
    Guarded("The crash report key " + key, [&](CrashReports& reports) { reports.SetKey(key, value); });
}
void FirebaseLog::CrashlyticsLog(std::string_view message) {
    Guarded("A line for crash reports", [&](CrashReports& reports) { reports.AddLine(std::string(message)); });
}
