#pragma once

#include "engine/core/Log.h"

/// Writes log lines that are marked as coming from rush mode.
namespace RushLog {

template <class... Args> void Write(engine::Log::Kind kind, fmt::format_string<Args...> text, Args&&... args) {
    engine::Log::Write(kind, "[RushMode] " + fmt::format(text, std::forward<Args>(args)...));
}

template <class... Args> void Info(fmt::format_string<Args...> text, Args&&... args) {
    Write(engine::Log::Kind::Info, text, std::forward<Args>(args)...);
}

} // namespace RushLog
