#pragma once

#include <cstdint>

namespace engine {
class Fields;
}

/// The settings of the stall detector. Only `anrThresholdMs` has an effect: longer frames count as stalls.
struct ANRDetectorConfig {
    std::int32_t anrCountUntilAdBlock = 2;
    std::int32_t anrThresholdMs = 3500;
    bool closeAppBeforeGoogleANR = true;
    void Describe(engine::Fields& f);
};
