#pragma once

#include <cstdint>

namespace engine {
class Fields;
}

/// The settings of the stall detector: how long the main thread may hang, and what happens then.
struct ANRDetectorConfig {
    std::int32_t anrCountUntilAdBlock = 2;
    std::int32_t anrThresholdMs = 3500;
    bool closeAppBeforeGoogleANR = true;
    void Describe(engine::Fields& f);
};
