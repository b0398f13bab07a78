#pragma once

#include <string>

/// What the game says about rush mode. Neither value is published, and as shipped the mode is off. The controller
/// reads the configuration again whenever a window expires, so this is the place to switch it on.
struct RushSettings {
    static std::string BuiltInConfig(bool enabled);

    static std::string rushModeConfig;
    inline static int ShowRushBtnDuringCooldown = 0;
};
