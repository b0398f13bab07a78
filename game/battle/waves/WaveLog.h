#pragma once

#include "game/core/utilities/DebugExtension.h"

#include <fmt/core.h>

namespace TDCore {

/// Writes a line to the gameplay log. Does nothing while that log is switched off.
template <class... Args> void WaveLog(fmt::format_string<Args...> text, Args&&... args) {
    if (!DebugExtension::IsLogging(DebugExtension::Gameplay)) return;
    DebugExtension::LogLevel(fmt::format(text, std::forward<Args>(args)...), DebugExtension::Gameplay);
}

} // namespace TDCore
