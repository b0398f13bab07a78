#pragma once

#include "engine/scene/Component.h"

#include <optional>

namespace ThermalManagement {

class ThermalManager;

/// Gives the `ThermalManager` a reading every few seconds. It comes from the machine's sensors. On systems that are too
/// old to report heat, it is estimated from the time played. Machines without a sensor give no readings.
class ManualThermalDetector : public engine::Component {
public:
    float pollingInterval = 5;

    // For testers.
    inline static std::optional<float> pretendedCelsius;
    inline static bool guessesFromPlayTime = false;

    void Initialize(ThermalManager& newManager);
    static float EstimateTemperatureFromStatus(int status);
    /// Takes a reading now.
    void Poll();

    void Describe(engine::Fields& f) override;
    void OnUpdate() override;

private:
    int GuessStatus() const;

    engine::Ref<ThermalManager> manager;
    int apiLevel = 0; ///< 0 on a desktop.
    double startTime = 0, lastPollTime = 0;
};

} // namespace ThermalManagement
