#pragma once

#include "game/core/utilities/DebugExtension.h"

#include <fmt/core.h>

namespace TDCore {

/// A line for the gameplay log. It costs nothing while that is switched off.
template <class... Args> void WaveLog(fmt::format_string<Args...> text, Args&&... args) {
    if (!DebugExtension::IsLogging(DebugExtension::Gameplay)) return;
    DebugExtension::LogLevel(fmt::format(text, std::forward<Args>(args)...), DebugExtension::Gameplay);
}

} // namespace TDCore
