#pragma once

#include "services/realtime/limits/Allowance.h"

#include <functional>
#include <mutex>
#include <string>
#include <string_view>

namespace server {

/// Tells the operator who was cut off, and why. It keeps to a few lines a second, so that no stranger fills the disk;
/// the next line counts those that were left out. Any thread may call it.
class CutOffLog {
public:
    using Write = std::function<void(const std::string& line)>;
    explicit CutOffLog(Write write) : write(std::move(write)) {}

    /// The reason is ours, never a text that the other end has sent. `now` is in seconds.
    void Report(std::string_view who, std::string_view why, double now);

private:
    const Write write;
    std::mutex mutex;
    services::realtime::Allowance lines{{.perSecond = 3, .atOnce = 3}};
    int leftOut = 0;
};

} // namespace server
