#pragma once

#include <cstdint>

namespace engine {
class Fields;
}

/// When the stall detector steps in: how long the main thread may stand still, and what happens then.
struct ANRDetectorConfig {
    std::int32_t anrCountUntilAdBlock = 2;
    std::int32_t anrThresholdMs = 3500;
    bool closeAppBeforeGoogleANR = true;
    void Describe(engine::Fields& f);
};
