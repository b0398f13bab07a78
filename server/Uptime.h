#pragma once

#include <chrono>

namespace server {

/// Seconds since the server first asked, on any thread. They never go back.
inline double Uptime() {
    static const auto start = std::chrono::steady_clock::now();
    return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
}

} // namespace server
