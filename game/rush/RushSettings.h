#pragma once

#include <string>

/// The game's settings for rush mode. They can't be changed remotely, and the mode is off in the shipped game. To
/// switch it on, change them before the controller is created.
struct RushSettings {
    static std::string BuiltInConfig(bool enabled);

    static std::string rushModeConfig;
    inline static int ShowRushBtnDuringCooldown = 0;
};
