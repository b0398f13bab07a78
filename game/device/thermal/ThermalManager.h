#pragma once

#include "game/core/singletons/SceneSingleton.h"
#include "game/device/thermal/AdaptivePerformance.h"

namespace ThermalManagement {

/// Keeps the game from overheating the device: while it is hot, fewer frames are drawn. Never affects a fight.
class ThermalManager : public SceneSingleton<ThermalManager> {
public:
    enum class ThermalState { Normal = 0, Warning = 1, Critical = 2, Emergency = 3 };

    float warningThreshold = 0.4f, criticalThreshold = 0.6f; ///< Temperature levels.
    /// Charging heats up a phone. So the state becomes `Warning` and later `Critical` while the phone is charging.
    bool moreAggressiveWhenCharging = true;
    float chargingPreemptiveThrottleTime = 20; ///< In seconds.
    bool immediateThrottleWhenCharging = true;
    int minFrameRate = 30, maxFrameRate = 60;
    bool reduceJobWorkers = true;
    int minJobWorkers = 2;
    bool enableDebugLogging = false;

    ThermalState CurrentState() const { return state; }
    float CurrentTemperatureLevel() const { return level; } ///< 0 to 1.
    bool IsAdaptivePerformanceActive() const { return isAdaptive; }
    bool IsCharging() const { return isCharging; }
    bool HasGranularThermalData() const { return isGranular; }
    static constexpr float GetDefaultShadowDistance() { return 150; }

    engine::Event<ThermalState> OnThermalStateChanged;
    engine::Event<float> OnTemperatureLevelChanged; ///< Raised by each `UpdateThermalState`, even without a change.

    void Initialize();
    /// `status` has the same values as in `services::Sensors::Heat`.
    void UpdateFromManualDetection(int status, float newLevel);
    void UpdateThermalState(ThermalState newState, float newLevel);
    void ApplyThermalMitigation(ThermalState of);
    void ReduceJobWorkersImmediately();
    void UpdateChargingState();

    void Describe(engine::Fields& f) override;
    void OnCreate() override;
    void OnStart() override { Initialize(); }
    void OnUpdate() override;
    void OnDestroy() override;

private:
    bool FollowAdaptivePerformance();
    void OnThermalEvent(AdaptivePerformance::WarningLevel warning, float newLevel);
    engine::Routine WatchCharging();
    void Log(std::string_view text) const;

    ThermalState state = ThermalState::Normal;
    float level = 0;
    bool initialized = false, isAdaptive = false, isCharging = false, isGranular = false;
    double sessionStartTime = 0; ///< When the manager started, or the last charging began.
    int originalJobWorkerCount = 0, originalTargetFrameRate = 0;
};

} // namespace ThermalManagement
