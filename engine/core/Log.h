#pragma once

#include <fmt/core.h>
#include <functional>
#include <string>
#include <string_view>

/// The log: lines of five kinds, written to the console and passed to listeners. Thread-safe.
namespace engine::Log {

enum class Kind { Error, Assert, Warning, Info, Exception };

void Write(Kind kind, std::string_view text, std::string_view trace = {});

template <class... Args> void Info(fmt::format_string<Args...> text, Args&&... args) {
    Write(Kind::Info, fmt::format(text, std::forward<Args>(args)...));
}
template <class... Args> void Warning(fmt::format_string<Args...> text, Args&&... args) {
    Write(Kind::Warning, fmt::format(text, std::forward<Args>(args)...));
}
template <class... Args> void Error(fmt::format_string<Args...> text, Args&&... args) {
    Write(Kind::Error, fmt::format(text, std::forward<Args>(args)...));
}

/// Logs the exception that is being handled. `where` names what failed. Call this inside a catch block.
void CurrentException(std::string_view where);

/// Drops lines that are less important than `leastImportant`: Error keeps errors, assertions and exceptions, Warning
/// also keeps warnings, and Info keeps everything.
void SetLevel(Kind leastImportant);

using Listener = std::function<void(Kind kind, const std::string& text, const std::string& trace)>;

/// Calls `listener` immediately, on the thread that logs. Returns the number to pass to `StopListening`.
int ListenOnAnyThread(Listener listener);
/// Calls `listener` on the main thread: immediately for lines from that thread, in the next frame for all others.
int ListenOnMainThread(Listener listener);
void StopListening(int listener);

/// Passes lines from other threads to the main-thread listeners. Called by the frame loop.
void DeliverToMainThread();

} // namespace engine::Log
