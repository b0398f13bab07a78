#pragma once

#include "engine/core/Log.h"

/// Marks the lines of rush mode in the log.
namespace RushLog {

template <class... Args> void Write(engine::Log::Kind kind, fmt::format_string<Args...> text, Args&&... args) {
    engine::Log::Write(kind, "[RushMode] " + fmt::format(text, std::forward<Args>(args)...));
}

template <class... Args> void Info(fmt::format_string<Args...> text, Args&&... args) {
    Write(engine::Log::Kind::Info, text, std::forward<Args>(args)...);
}

} // namespace RushLog
