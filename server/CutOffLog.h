#pragma once

#include "services/realtime/limits/Allowance.h"

#include <functional>
#include <mutex>
#include <string>
#include <string_view>

namespace server {

/// Tells the operator which connections were cut off, and why. Writes only a few lines a second, so that strangers
/// can't fill the disk. The next line counts those that were left out. Thread-safe.
class CutOffLog {
public:
    using Write = std::function<void(const std::string& line)>;
    explicit CutOffLog(Write write) : write(std::move(write)) {}

    /// The reason must be our own text, never one that the other end has sent. `now` is in seconds.
    void Report(std::string_view who, std::string_view why, double now);

private:
    const Write write;
    std::mutex mutex;
    services::realtime::Allowance lines{{.perSecond = 3, .atOnce = 3}};
    int leftOut = 0;
};

} // namespace server
