/*
 * Turns heat readings, the battery's state and the time on the charger into one of four thermal
 * states, and lowers the frame rate, the job workers and the stored quality values to match.
 * Readings come from the `AdaptivePerformance` event or from a `ManualThermalDetector` that
 * `Initialize` adds. `OnUpdate` and the charging routine can change the state too. They all go
 * through `UpdateThermalState`, which applies the mitigation and tells listeners. `Initialize`
 * saves the original values before any throttling, because the return to `Normal` writes them
 * back.
 */
#include "game/device/thermal/ThermalManager.h"

#include "engine/scene/Scene.h"
#include "engine/window/Program.h"
#include "game/device/FrameRateController.h"
#include "game/device/QualitySettings.h"
#include "game/device/thermal/ManualThermalDetector.h"
#include "services/device/Sensors.h"

namespace ThermalManagement {
namespace {

using enum ThermalManager::ThermalState;

const engine::Registered<ThermalManager> registeredThermalManager;

constexpr double secondsBetweenChargingChecks = 10;
constexpr int lightFrameRate = 45;

struct Mitigation {
    const char* announcement;
    float lodBias, shadowDistance;
};
// Indexed by the value of `ThermalState`, so the rows must keep the order of that enumeration.
constexpr Mitigation mitigations[] = {
    {"Restoring normal performance settings", 1, ThermalManager::GetDefaultShadowDistance()},
    {"Applying light thermal throttling", 0.75f, 120},
    {"Applying medium thermal throttling", 0.5f, 75},
    {"Applying heavy thermal throttling - EMERGENCY", 0.5f, 60}};

bool IsOnMains() {
    using services::Sensors::BatteryState;
    const BatteryState state = services::Sensors::ReadBattery().state;
    // A full battery counts as charging, so reaching full charge doesn't look like unplugging.
    return state == BatteryState::Charging || state == BatteryState::Full;
}

} // namespace

void ThermalManager::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("warningThreshold", warningThreshold)("criticalThreshold", criticalThreshold);
    f("moreAggressiveWhenCharging", moreAggressiveWhenCharging);
    f("chargingPreemptiveThrottleTime", chargingPreemptiveThrottleTime);
    f("immediateThrottleWhenCharging", immediateThrottleWhenCharging);
    f("minFrameRate", minFrameRate)("maxFrameRate", maxFrameRate);
    f("reduceJobWorkers", reduceJobWorkers)("minJobWorkers", minJobWorkers)("enableDebugLogging", enableDebugLogging);
}

void ThermalManager::OnCreate() {
    // A second manager removes its own object and skips the rest of the setup.
    if (Available()) return engine::Destroy(object);
    SceneSingleton::OnCreate();
    if (object->Parent() == nullptr) engine::SceneManager::Keep(*object);
}

void ThermalManager::OnDestroy() {
    // A manager in `Normal` has nothing to restore. This also keeps a rejected duplicate, whose
    // original values are still 0, from writing them into the settings.
    if (state != Normal) ApplyThermalMitigation(Normal);
}

void ThermalManager::Log(std::string_view text) const {
    if (enableDebugLogging) engine::Log::Info("[ThermalManager] {}", text);
}

void ThermalManager::Initialize() {
    // Later calls do nothing. Running twice would save throttled values as the originals and start
    // a second charging routine.
    if (std::exchange(initialized, true)) return;
    sessionStartTime = engine::Time::Real();
    // Without a frame rate of at least 1 to return to, `Normal` will use `maxFrameRate`.
    originalTargetFrameRate = engine::Program::FrameRate() >= 1 ? engine::Program::FrameRate() : maxFrameRate;
    originalJobWorkerCount = QualitySettings::jobWorkerCount;
    // Read before `WatchCharging` starts, so its first check doesn't take a device that was
    // already plugged in for one that has just been connected.
    isCharging = IsOnMains();

    isAdaptive = FollowAdaptivePerformance();
    if (!isAdaptive) {
        Log("Adaptive Performance not available, using manual thermal detection");
        object->GetOrAddComponent<ManualThermalDetector>()->Initialize(*this);
        if (isCharging && immediateThrottleWhenCharging) {
            Log("Charging detected on device without Adaptive Performance - applying immediate throttling");
            ReduceJobWorkersImmediately();
            UpdateThermalState(Warning, 0);
        }
    }
    StartRoutine(WatchCharging());
}

// ---------------------------------------------------------------- readings

bool ThermalManager::FollowAdaptivePerformance() {
    // A missing or inactive service gives false, and `Initialize` then sets up manual detection
    // instead.
    AdaptivePerformance* service = AdaptivePerformance::instance;
    if (service == nullptr) return false;
    if (!service->active) {
        Log("Adaptive Performance instance not active");
        return false;
    }
    Log("Adaptive Performance initialized successfully");
    service->onThermalEvent.Subscribe(this, &ThermalManager::OnThermalEvent);
    Log(fmt::format("AP Active: True, Device: {}", service->controlMode));
    return true;
}

void ThermalManager::OnThermalEvent(AdaptivePerformance::WarningLevel warning, float newLevel) {
    using enum AdaptivePerformance::WarningLevel;
    // With the default thresholds, `Throttling` at 0.95 gives `Emergency`, and
    // `ThrottlingImminent` at 0.7 gives `Critical`. Without a warning the state is `Normal`,
    // whatever the level.
    if (warning == Throttling) UpdateThermalState(newLevel > 0.9f ? Emergency : Critical, newLevel);
    else if (warning == ThrottlingImminent)
        UpdateThermalState(newLevel > criticalThreshold ? Critical : Warning, newLevel);
    else UpdateThermalState(Normal, newLevel);
}

void ThermalManager::UpdateFromManualDetection(int status, float newLevel) {
    // One level above 0.01 is enough to mark the data as granular for the rest of this manager's
    // life.
    if (newLevel > 0.01f && !std::exchange(isGranular, true)) Log("Granular thermal data available");

    // Stays in place for a status outside 0 to 4.
    ThermalState found = Emergency;
    // With granular data and the default thresholds, status 1 at level 0.5 gives `Warning` instead
    // of `Normal`, and status 2 at 0.5 gives `Warning` instead of `Critical`. Without it, the
    // status alone decides.
    if (status == 0 || status == 1) found = isGranular && newLevel > warningThreshold ? Warning : Normal;
    else if (status == 2) found = isGranular && newLevel <= criticalThreshold ? Warning : Critical;
    else if (status == 3 || status == 4) found = Critical;
    UpdateThermalState(found, newLevel);
}

void ThermalManager::OnUpdate() {
    if (moreAggressiveWhenCharging && isCharging) {
        const double elapsed = engine::Time::Real() - sessionStartTime;
        // With the default of 20 seconds, `Normal` becomes `Warning` after 20 and `Warning`
        // becomes `Critical` after 40. `Emergency` is left alone, so charging time can't lower it.
        if (state == Warning && elapsed > 2 * chargingPreemptiveThrottleTime) {
            Log("Escalating to Critical due to extended charging duration");
            UpdateThermalState(Critical, 0.7f);
        } else if (state == Normal && elapsed > chargingPreemptiveThrottleTime) {
            Log("Preemptive throttling due to charging duration");
            UpdateThermalState(Warning, 0.5f);
        }
    }
    if (state == Warning && level > criticalThreshold) {
        Log("Temperature exceeds critical threshold, escalating");
        UpdateThermalState(Critical, level);
    }
}

// Checks at once and then every 10 seconds, so a plugged or unplugged charger may be noticed that
// much later.
engine::Routine ThermalManager::WatchCharging() {
    for (;;) {
        UpdateChargingState();
        co_await engine::RealSeconds(secondsBetweenChargingChecks);
    }
}

void ThermalManager::UpdateChargingState() {
    const bool wasCharging = std::exchange(isCharging, IsOnMains());
    if (isCharging && !wasCharging) {
        Log("Device started charging - applying immediate thermal mitigation");
        // The limits in `OnUpdate` then count from the moment of plugging in, not from the start
        // of the game.
        sessionStartTime = engine::Time::Real();
        if (!immediateThrottleWhenCharging) return;
        ReduceJobWorkersImmediately();
        // Raises only `Normal`, because setting `Warning` would lower a hotter state.
        if (state == Normal) UpdateThermalState(Warning, level);
    } else if (wasCharging && !isCharging) {
        Log("Device stopped charging");
        // Unplugging ends a `Warning` if the last level was low enough. Hotter states wait for a
        // new reading.
        if (state == Warning && level < warningThreshold) UpdateThermalState(Normal, level);
    }
}

// ---------------------------------------------------------------- throttling

void ThermalManager::UpdateThermalState(ThermalState newState, float newLevel) {
    // The level is stored and announced even if the state stays the same.
    level = newLevel;
    OnTemperatureLevelChanged(level);
    if (newState == state) return;
    Log(fmt::format("Thermal state changed: {} -> {} (temp: {:.2f})", engine::NameOf(state), engine::NameOf(newState),
                    level));
    // The state is set before listeners run, so `CurrentState` agrees with the event. The
    // mitigation comes before the event too, so that a listener such as `ThermalQualityScaler` can
    // replace the shadow distance set here.
    state = newState;
    ApplyThermalMitigation(state);
    OnThermalStateChanged(state);
}

void ThermalManager::ApplyThermalMitigation(ThermalState of) {
    const Mitigation& mitigation = mitigations[static_cast<int>(of)];
    Log(mitigation.announcement);
    QualitySettings::lodBias = mitigation.lodBias;
    QualitySettings::shadowDistance = mitigation.shadowDistance;

    // If `FrameRateController` is active, it sets the frame rate, and this one is only an upper limit.
    const int frameRate = of == Warning ? std::max(lightFrameRate, minFrameRate) : minFrameRate;
    // With the default settings the limit is 45 in `Warning` and 30 in the hotter states. `Normal`
    // writes 0 instead of a limit.
    FrameRateController::upperBound = of == Normal ? 0 : frameRate;
    if (!FrameRateController::Available() || !FrameRateController::Instance()->IsActive())
        engine::Program::SetFrameRate(of == Normal ? originalTargetFrameRate : frameRate);

    if (!reduceJobWorkers) return;
    int& workers = QualitySettings::jobWorkerCount;
    if (of == Normal) {
        workers = originalJobWorkerCount;
    } else if (of == Warning) {
        // Takes two workers away but keeps at least `minJobWorkers`: with a minimum of 2, 4
        // becomes 2, and so does 3.
        workers = std::max(originalJobWorkerCount - 2, minJobWorkers);
        Log(fmt::format("Reduced job workers to {}", workers));
    } else {
        workers = minJobWorkers;
        Log(fmt::format("Reduced job workers to minimum: {}", workers));
    }
}

void ThermalManager::ReduceJobWorkersImmediately() {
    if (!reduceJobWorkers) return;
    QualitySettings::jobWorkerCount = minJobWorkers;
    Log(fmt::format("Immediately reduced job workers to {} (charging detected)", minJobWorkers));
}

} // namespace ThermalManagement
