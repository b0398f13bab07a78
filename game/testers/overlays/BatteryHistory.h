#pragma once

#include <deque>
#include <limits>

/// The battery's level over the last 90 minutes.
class BatteryHistory {
public:
    static constexpr double secondsBetweenSamples = 10;
    static constexpr std::size_t maxSamples = 540;
    static constexpr int spansInMinutes[] = {15, 30, 60, 90};

    /// For every frame. True when it has taken a sample, which a machine without a battery never does.
    bool Update();
    /// Of the last sample, 0 to 1.
    float Level() const { return samples.empty() ? -1 : samples.back().level; }
    /// Rounded up; negative while it charges.
    int PercentUsed(int lastMinutes) const;

private:
    struct Sample {
        double time;
        float level;
    };
    std::deque<Sample> samples;
    double lastUpdate = -std::numeric_limits<double>::infinity();
};
