#pragma once

#include <deque>
#include <limits>

/// The battery's level over the last 90 minutes.
class BatteryHistory {
public:
    static constexpr double secondsBetweenSamples = 10;
    static constexpr std::size_t maxSamples = 540;
    static constexpr int spansInMinutes[] = {15, 30, 60, 90};

    /// Call this in every frame. Returns true if it has taken a sample, which never happens without a battery.
    bool Update();
    /// Returns the level of the last sample, from 0 to 1, or -1 without any.
    float Level() const { return samples.empty() ? -1 : samples.back().level; }
    /// Returns the percentage that was used, rounded up. It is negative if the level has risen.
    int PercentUsed(int lastMinutes) const;

private:
    struct Sample {
        double time;
        float level;
    };
    std::deque<Sample> samples;
    double lastUpdate = -std::numeric_limits<double>::infinity();
};
