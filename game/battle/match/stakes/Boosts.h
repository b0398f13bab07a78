#pragma once

#include "engine/core/Event.h"

/// Boosts that the player gets for watching an ad. A win in a boosted duel against a bot is worth more.
class Boosts {
public:
    enum class BoostMode { PVP, Coop };

    static bool GetGameModeBoosted(BoostMode mode);
    static void SetGameModeBoosted(BoostMode mode, bool isBoosted);
    /// Has no effect if the next match is boosted already.
    static void Boost(BoostMode mode);

    inline static engine::Event<BoostMode, bool /*isBoosted*/> OnGameModeBoosted;
    /// Only used in reports. Updated by the menu's boost button.
    inline static bool isBoostAvailable = false;
};
