#pragma once

#include "engine/core/Event.h"

#include <string>

namespace ThermalManagement {

/// A system service that warns of heat. Desktops have none, so only tests set `instance`.
struct AdaptivePerformance {
    enum class WarningLevel { NoWarning, ThrottlingImminent, Throttling };

    inline static AdaptivePerformance* instance = nullptr;

    bool active = true;
    std::string controlMode = "Automatic";
    engine::Event<WarningLevel, float /*temperature level*/> onThermalEvent;
};

} // namespace ThermalManagement
