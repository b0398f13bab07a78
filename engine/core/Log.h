#pragma once

#include <fmt/core.h>
#include <functional>
#include <string>
#include <string_view>

/// The log: lines of five kinds, written to the console and handed to whoever listens.
/// May be called from any thread.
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

/// Logs the exception that is being handled, with the name of what failed. Call it inside a catch block.
void CurrentException(std::string_view where);

/// Lines less important than this are dropped: Error keeps errors and exceptions, Warning adds warnings, Info keeps
/// all.
void SetLevel(Kind leastImportant);

using Listener = std::function<void(Kind kind, const std::string& text, const std::string& trace)>;

/// Called at once, on the thread that logs. The number given back ends it.
int ListenOnAnyThread(Listener listener);
/// Called on the main thread: at once for its own lines, at the next frame for those of others.
int ListenOnMainThread(Listener listener);
void StopListening(int listener);

/// Hands lines of other threads to the main-thread listeners. The frame loop calls it.
void DeliverToMainThread();

} // namespace engine::Log
