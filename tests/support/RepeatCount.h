#pragma once

#include <cstdlib>

/// Returns the number in the environment variable `variable`, or `inTheSuite` if it isn't set.
inline int RepeatCount(const char* variable, int inTheSuite) {
    const char* wanted = std::getenv(variable);
    return wanted != nullptr ? std::atoi(wanted) : inTheSuite;
}
