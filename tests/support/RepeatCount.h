#pragma once

#include <cstdlib>

/// How often a trial runs: small in the suite, and as often as this environment variable says by hand.
inline int RepeatCount(const char* variable, int inTheSuite) {
    const char* wanted = std::getenv(variable);
    return wanted != nullptr ? std::atoi(wanted) : inTheSuite;
}
