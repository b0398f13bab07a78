#include "game/core/diagnostics/FirebaseLog.h"

#include "engine/core/Log.h"
#include "services/crashes/CrashReports.h"

#include <algorithm>
#include <cstdlib>
#include <cxxabi.h>
#include <dlfcn.h>
#include <execinfo.h>
#include <filesystem>
#include <memory>

using services::CrashReports;

namespace {

/// Runs a call to the crash service and logs its failures.
template <class Work> void Guarded(std::string_view what, Work work) {
    try {
        work(CrashReports::Instance());
    } catch (const std::exception& error) {
        engine::Log::Error("{} failed: {}", what, error.what());
    }
}

/// Returns the function's name without its address, which changes with each start. So equal failures look the same.
std::string NameOf(const void* frame) {
    Dl_info place{};
    if (dladdr(frame, &place) == 0) return "??";
    if (place.dli_sname == nullptr) // a function private to its file; addr2line can find it
        return fmt::format("{}+{:#x}", std::filesystem::path(place.dli_fname).filename().string(),
                           static_cast<const char*>(frame) - static_cast<const char*>(place.dli_fbase));
    const std::unique_ptr<char, decltype(&std::free)> name(
        abi::__cxa_demangle(place.dli_sname, nullptr, nullptr, nullptr), std::free);
    return name ? name.get() : place.dli_sname;
}

/// Returns the call stack, starting with the caller at the address `writer`. This leaves out the functions of this
/// file, whose number depends on what the compiler has inlined.
std::string StackFrom(void* writer) {
    void* frames[48];
    void** const end = frames + backtrace(frames, std::size(frames));
    std::string stack;
    for (void** frame = std::find(frames, end, writer); frame != end; ++frame) stack += " @ " + NameOf(*frame);
    return stack;
}

void Report(const char* severity, std::string_view message, const std::source_location& from, void* writer) {
    Guarded("A crash report", [&](CrashReports& reports) {
        reports.SetKey("Log Severity", severity);
        reports.Report(fmt::format("{} @ {}:{}:{}{}", message, std::filesystem::path(from.file_name()).stem().string(),
                                   from.function_name(), from.line(), StackFrom(writer)));
        reports.SetKey("Log Severity", "");
    });
}

} // namespace

void FirebaseLog::Error(std::string_view message, std::source_location from) {
    engine::Log::Write(engine::Log::Kind::Error, message);
    Report("Error", message, from, __builtin_return_address(0));
}
void FirebaseLog::Warn(std::string_view message, std::source_location from) {
    engine::Log::Write(engine::Log::Kind::Warning, message);
    Report("Warn", message, from, __builtin_return_address(0));
}
void FirebaseLog::Debug(std::string_view message, std::source_location from) {
    engine::Log::Write(engine::Log::Kind::Info, message);
    Report("Debug", message, from, __builtin_return_address(0));
}

void FirebaseLog::SetKey(const std::string& key, const std::string& value) {
    Guarded("The crash report key " + key, [&](CrashReports& reports) { reports.SetKey(key, value); });
}
void FirebaseLog::CrashlyticsLog(std::string_view message) {
    Guarded("A line for crash reports", [&](CrashReports& reports) { reports.AddLine(std::string(message)); });
}
