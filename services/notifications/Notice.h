#pragma once

#include <cstdint>
#include <string>

namespace engine {
class Fields;
}

namespace services {

/// A reminder that the desktop shows at its time, unless the game is on the screen then.
struct Notice {
    std::string type; ///< By this it is cancelled. Several may have the same.
    std::string title, body, channel;
    std::int64_t deliveryUtcTicks = 0; ///< By the device's clock, which is the one that its timers follow.
    int id = 0;                        ///< Given when it is scheduled.

    void Describe(engine::Fields& f);
};

} // namespace services
