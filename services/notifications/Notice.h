#pragma once

#include <cstdint>
#include <string>

namespace engine {
class Fields;
}

namespace services {

/// A reminder that the desktop shows at a certain time, unless the game is on the screen then.
struct Notice {
    std::string type; ///< Several notices may have the same type, and can be cancelled together.
    std::string title, body, channel;
    std::int64_t deliveryUtcTicks = 0; ///< By the device's clock, because the timers use it.
    int id = 0;                        ///< Assigned when the notice is scheduled.

    void Describe(engine::Fields& f);
};

} // namespace services
