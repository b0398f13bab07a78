#include "services/crashes/CrashMark.h"

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/platform/Files.h"
#include "engine/platform/Folders.h"
#include "services/crashes/CrashReports.h"

#include <climits>
#include <csignal>
#include <cstdlib>
#include <cstring>
#include <execinfo.h>
#include <fcntl.h>
#include <unistd.h>

namespace services::CrashMark {
namespace {

struct FatalSignal {
    int number;
    const char* name;
    struct sigaction before {};
};
FatalSignal fatalSignals[] = {{SIGSEGV, "SIGSEGV"}, {SIGBUS, "SIGBUS"},  {SIGFPE, "SIGFPE"}, {SIGILL, "SIGILL"},
                              {SIGABRT, "SIGABRT"}, {SIGTRAP, "SIGTRAP"}}; // `__builtin_trap` raises it on arm64

// A signal handler mustn't allocate memory, so everything that it needs is prepared here.
char markPath[PATH_MAX];
char uncaught[512];
char handlerStack[64 * 1024]; // the normal stack may be full, which can be why the game crashes
std::terminate_handler terminateBefore = nullptr;

std::filesystem::path MarkFile() { return engine::Folders::Data() / "crash"; }
std::filesystem::path UnreportedFile() { return engine::Folders::Data() / "crash-untold"; }

void LeaveMark(int number) {
    for (const FatalSignal& fatal : fatalSignals) {
        if (fatal.number != number) continue;
        if (const int file = open(markPath, O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0600); file >= 0) {
            for (const char* text : {fatal.name, static_cast<const char*>(uncaught), "\n"})
                if (write(file, text, std::strlen(text)) < 0) break;
            void* frames[48];
            backtrace_symbols_fd(frames, backtrace(frames, std::size(frames)), file);
            close(file);
        }
        sigaction(number, &fatal.before, nullptr);
    }
    raise(number);
}

void NoteUncaught() {
    try {
        if (const auto failure = std::current_exception()) std::rethrow_exception(failure);
    } catch (const std::exception& failure) {
        std::snprintf(uncaught, sizeof(uncaught), ", uncaught: %s", failure.what());
    } catch (...) {
        std::snprintf(uncaught, sizeof(uncaught), ", uncaught");
    }
    terminateBefore();
}

} // namespace

void Watch() {
    std::snprintf(markPath, sizeof(markPath), "%s", MarkFile().c_str());
    if (terminateBefore != nullptr) return;
    terminateBefore = std::set_terminate(&NoteUncaught);

    void* frame = nullptr;
    backtrace(&frame, 1); // the first call loads a library, which a signal handler can't do
    const stack_t stack{.ss_sp = handlerStack, .ss_size = sizeof(handlerStack)};
    sigaltstack(&stack, nullptr);
    struct sigaction handling {};
    handling.sa_handler = &LeaveMark;
    handling.sa_flags = SA_ONSTACK;
    for (FatalSignal& fatal : fatalSignals) sigaction(fatal.number, &handling, &fatal.before);
}

bool ReportLastRun() {
    const engine::FileContent mark = engine::ReadFile(MarkFile());
    if (!mark) return false;
    engine::Log::Warning("The last run crashed: {}", mark.bytes.substr(0, mark.bytes.find('\n')));
    try {
        CrashReports::Instance().Report("The last run crashed: " + mark.bytes);
        std::filesystem::rename(MarkFile(), UnreportedFile());
    } catch (const std::exception& failure) {
        engine::Log::Warning("Can't report the crash, will try again at the next start: {}", failure.what());
    }
    return true;
}

std::string UnreportedCrash() {
    constexpr std::size_t longestTrace = 1800; // the backend keeps 2000 bytes of an alert
    std::string mark = engine::ReadFile(UnreportedFile()).bytes;
    if (const char* home = std::getenv("HOME"); home != nullptr && *home != 0)
        mark = engine::text::Replace(std::move(mark), home, "~"); // the folder is often named after the player
    std::string trace;
    for (std::string_view line : engine::text::Split(mark, '\n')) {
        if (line.empty()) continue;
        if (!trace.empty()) trace += " @ ";
        if (const std::size_t folders = line.find('/'); folders != line.npos) {
            // Keep the text before the path. A relative path begins before its first slash.
            trace += line.substr(0, line.find_last_of(" [\"'", folders) + 1);
            line.remove_prefix(line.rfind('/') + 1);
        }
        trace += line.substr(0, line.find("[0x")); // the address changes with each start
    }
    return trace.substr(0, longestTrace);
}

void MarkReported() { engine::RemoveFile(UnreportedFile()); }

} // namespace services::CrashMark
