#include "game/testers/overlays/BatteryHistory.h"

#include "engine/core/Time.h"
#include "services/device/Sensors.h"

#include <cmath>

bool BatteryHistory::Update() {
    const double now = engine::Time::Real();
    if (now - lastUpdate <= secondsBetweenSamples) return false;
    lastUpdate = now;
    const services::Sensors::Battery battery = services::Sensors::ReadBattery();
    if (battery.state == services::Sensors::BatteryState::Unknown) return false;
    samples.push_back({now, battery.level});
    if (samples.size() > maxSamples) samples.pop_front();
    return true;
}

int BatteryHistory::PercentUsed(int lastMinutes) const {
    double used = 0;
    for (std::size_t i = 1; i < samples.size(); ++i)
        if (engine::Time::Real() - samples[i].time <= lastMinutes * 60) used += samples[i - 1].level - samples[i].level;
    constexpr double roundingError = 0.001; // for levels that are whole percentages
    return static_cast<int>(std::ceil(used * 100 - roundingError));
}
