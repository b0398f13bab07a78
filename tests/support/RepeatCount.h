#pragma once

#include <cstdlib>

/// Returns how often to run a trial: `inTheSuite` times, or as often as the environment variable `variable` says.
inline int RepeatCount(const char* variable, int inTheSuite) {
    const char* wanted = std::getenv(variable);
    return wanted != nullptr ? std::atoi(wanted) : inTheSuite;
}
