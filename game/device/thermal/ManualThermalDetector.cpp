/*
 * Polls for heat at a fixed interval and passes each reading to the `ThermalManager`. A reading is
 * a status with a level, taken from the sensors or guessed from the time played. `Initialize` has
 * to run first, since it sets the manager, the start time and the API level that `Poll` relies on.
 */
#include "game/device/thermal/ManualThermalDetector.h"

#include "game/device/DeviceInfo.h"
#include "game/device/thermal/ThermalManager.h"
#include "services/device/Sensors.h"

namespace ThermalManagement {
namespace {

const engine::Registered<ManualThermalDetector> registeredManualThermalDetector;

/// The first API level with a thermal status. Later API levels also report the temperature level.
constexpr int firstThermalApiLevel = 29;

// A level of 0 means a desktop, not an old system, so it must not count as too old.
bool IsTooOldToTell(int apiLevel) { return apiLevel > 0 && apiLevel < firstThermalApiLevel; }

} // namespace

void ManualThermalDetector::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("pollingInterval", pollingInterval);
}

void ManualThermalDetector::Initialize(ThermalManager& newManager) {
    manager = &newManager;
    // Setting both times here delays the first poll by a whole interval.
    startTime = lastPollTime = engine::Time::Real();
    apiLevel = DeviceInfo::GetSDKVersion();
    if (apiLevel > 0) engine::Log::Info("[ManualThermalDetector] Android API Level: {}", apiLevel);
    if (IsTooOldToTell(apiLevel))
        engine::Log::Warning(
            "[ManualThermalDetector] Android API level too low for thermal APIs. Using heuristic detection.");
    else engine::Log::Info("[ManualThermalDetector] The thermal status is polled every {} seconds.", pollingInterval);
}

float ManualThermalDetector::EstimateTemperatureFromStatus(int status) {
    return services::Sensors::LevelOfStatus(status);
}

void ManualThermalDetector::OnUpdate() {
    if (engine::Time::Real() - lastPollTime >= pollingInterval) Poll();
}

void ManualThermalDetector::Poll() {
    // The time is noted before anything can fail, so a poll without a result waits for the next
    // interval instead of repeating every frame.
    lastPollTime = engine::Time::Real();
    if (!manager) return;
    if (guessesFromPlayTime || IsTooOldToTell(apiLevel)) {
        const int status = GuessStatus();
        manager->UpdateFromManualDetection(status, EstimateTemperatureFromStatus(status));
    } else if (const auto heat = services::Sensors::ReadHeat(pretendedCelsius)) {
        // The first thermal API level gives a status but no level, so the level is derived from
        // the status there. If no heat was read at all, the manager isn't called and keeps its
        // state.
        const bool tellsLevel = apiLevel != firstThermalApiLevel;
        manager->UpdateFromManualDetection(heat->status,
                                           tellsLevel ? heat->level : EstimateTemperatureFromStatus(heat->status));
    }
}

/// Estimates the thermal status from the time played: the status rises by 1 at each of the listed times, in seconds.
int ManualThermalDetector::GuessStatus() const {
    // After 400 seconds on battery, 120 and 300 have passed, so the status is 2. Plugging in at
    // that moment makes it 4 at the next poll, because the time counts from `Initialize` and not
    // from the start of charging.
    static const std::vector<double> onBattery{120, 300, 600}, charging{30, 60, 120, 180};
    const double elapsed = engine::Time::Real() - startTime;
    return static_cast<int>(std::ranges::count_if(manager->IsCharging() ? charging : onBattery,
                                                  [&](double seconds) { return elapsed > seconds; }));
}

} // namespace ThermalManagement
