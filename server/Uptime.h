#pragma once

#include <chrono>

namespace server {

/// Returns the seconds since this was first called on any thread. Never goes back.
inline double Uptime() {
    static const auto start = std::chrono::steady_clock::now();
    return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
}

} // namespace server
