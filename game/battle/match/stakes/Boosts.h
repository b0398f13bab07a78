#pragma once

#include "engine/core/Event.h"

/// An ad that the player has watched makes his next win worth more.
class Boosts {
public:
    enum class BoostMode { PVP, Coop };

    static bool GetGameModeBoosted(BoostMode mode);
    static void SetGameModeBoosted(BoostMode mode, bool isBoosted);
    /// Twice before a match is once.
    static void Boost(BoostMode mode);

    inline static engine::Event<BoostMode, bool /*isBoosted*/> OnGameModeBoosted;
    /// The menu offers one, or the player has taken it.
    inline static bool isBoostAvailable = false;
};
