#pragma once

#include "game/core/singletons/SceneSingleton.h"
#include "game/testers/overlays/BatteryHistory.h"

/// Frame times, memory, objects, system and battery in one text. It watches the battery also while it is hidden.
class PerformanceMetricsOverlay : public SceneSingleton<PerformanceMetricsOverlay> {
public:
    bool ShowOverlay = false;

    /// Walks all objects, so it is for while somebody measures.
    std::string Text() const;

    void OnUpdate() override { batteryHistory.Update(); }

private:
    std::string BatterySections() const;

    BatteryHistory batteryHistory;
};
