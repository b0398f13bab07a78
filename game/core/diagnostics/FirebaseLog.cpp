#include "game/core/diagnostics/FirebaseLog.h"

#include "engine/core/Log.h"
#include "services/crashes/CrashReports.h"

#include <cstdlib>
#include <cxxabi.h>
#include <dlfcn.h>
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

/// Without the address, which is another one at each start: the same failure must read the same everywhere.
std::string NameOf(const void* frame) {
    Dl_info place{};
    if (dladdr(frame, &place) == 0) return "??";
    if (place.dli_sname == nullptr) // private to a file; addr2line finds it
        return fmt::format("{}+{:#x}", std::filesystem::path(place.dli_fname).filename().string(),
                           static_cast<const char*>(frame) - static_cast<const char*>(place.dli_fbase));
    const std::unique_ptr<char, decltype(&std::free)> name(
        abi::__cxa_demangle(place.dli_sname, nullptr, nullptr, nullptr), std::free);
    return name ? name.get() : place.dli_sname;
}

/// From whoever called the one that wrote, out to the outermost.
std::string Callers() {
    constexpr int thisAndTheLog = 3;
    void* frames[48];
    const int count = backtrace(frames, std::size(frames));
    std::string callers;
    for (int i = thisAndTheLog + 1; i < count; ++i) callers += " @ " + NameOf(frames[i]);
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
