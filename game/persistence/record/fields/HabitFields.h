#pragma once

#include "game/persistence/record/fields/ChurnTracker.h"

#include <cstdint>
#include <string>

/// Mostly habits, such as when and where the player last played.
struct HabitFields {
    std::int64_t lastGameOpenInTicks = 0;
    ChurnTracker churnTracker;
    std::string regionPref, lastConnectedRegion;
    bool powerSavingEnabled = false, manuallySetPowersave = false;
};
