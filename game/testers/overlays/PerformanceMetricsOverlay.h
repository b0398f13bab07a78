#pragma once

#include "game/core/singletons/SceneSingleton.h"
#include "game/testers/overlays/BatteryHistory.h"

/// Shows frame times, memory, objects, system and battery in one text. It records the battery even while it is hidden.
class PerformanceMetricsOverlay : public SceneSingleton<PerformanceMetricsOverlay> {
public:
    bool ShowOverlay = false;

    /// Visits all objects, so only call this while somebody is measuring.
    std::string Text() const;

    void OnUpdate() override { batteryHistory.Update(); }

private:
    std::string BatterySections() const;

    BatteryHistory batteryHistory;
};
