/*
 * Samples the battery level from the game's frame event and adds up the loss over several periods.
 * Frames without internet access take no sample. The returned sums and the reports both come from
 * one queue of samples, which is ordered from oldest to newest.
 */
#include "game/analytics/BatteryUsage.h"

#include "engine/core/Time.h"
#include "game/analytics/AppReports.h"
#include "game/core/NbGameManager.h"
#include "game/core/time/NetworkInfo.h"
#include "services/device/Device.h"

#include <deque>

namespace {

constexpr double secondsBetweenSamples = 10;
constexpr std::array<int, 4> windows = {15, 30, 60, 90}; // minutes
constexpr std::size_t samplesPerMinute = 6;
// This is 90 * 6 + 1 = 541. A full queue stays at 541 samples, so its size is 540 only once.
// Without the extra sample, the 90-minute report would be repeated with every new sample.
constexpr std::size_t maxSamples = windows.back() * samplesPerMinute + 1;

struct Sample {
    double time;
    float level;
};
std::deque<Sample> samples;
double lastSample = 0;

void WatchWhileOnline() {
    if (NetworkInfo::InternetReachable()) BatteryUsage::LogNewUpdate();
}
const engine::PermanentSubscription watchingBattery(NbGameManager::onFrame, &WatchWhileOnline);

} // namespace

BatteryUsage::Drain BatteryUsage::LogNewUpdate() {
    Drain drain{};
    const double now = engine::Time::Real();
    if (now - lastSample < secondsBetweenSamples) return drain;
    lastSample = now;
    samples.push_back({now, services::Device::BatteryLevel()});
    if (samples.size() > maxSamples) samples.pop_front();

    // A drop between two neighbours counts for each period that contains the later one. Charging
    // gives negative drops, which lower the sum.
    for (std::size_t i = 1; i < samples.size(); ++i)
        for (std::size_t window = 0; window < windows.size(); ++window)
            if (now - samples[i].time <= windows[window] * 60) drain[window] += samples[i - 1].level - samples[i].level;
    for (std::size_t window = 0; window < windows.size(); ++window) // report each period once, when it is first full
        if (samples.size() == windows[window] * samplesPerMinute)
            Report::BatteryDrained(windows[window], drain[window], samples.back().level);
    return drain;
}
