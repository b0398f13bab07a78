#pragma once

#include <functional>

/// Ads that a player may choose to watch for a reward. Where no network offers any, none is ever ready.
struct RewardedAds {
    using Done = std::function<void(bool isRewarded)>;
    /// Plays an ad, for the place of the game that is named. A network that has one loaded puts itself here.
    inline static std::function<void(const char* placement, Done done)> show;

    static bool IsReady() { return static_cast<bool>(show); }
};
