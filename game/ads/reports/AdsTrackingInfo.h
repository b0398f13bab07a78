#pragma once

#include "game/ads/AdTypes.h"

#include <cstdint>
#include <map>
#include <string>
#include <vector>

namespace engine {
class Fields;
}

/// How the ads behaved in one session. This is stored, and reported in the next session.
struct AdsTrackingInfo {
    /// When an ad was seen, or how long the game was in the background.
    struct Moment {
        std::int64_t ticks = 0;
        std::string marker; ///< "x42" after 42 seconds away.
        void Describe(engine::Fields& f);
    };
    struct Format {
        std::map<AdCheckResult, int> afterCheckCounter;
        std::vector<Moment> moments;
        int called = 0, loaded = 0, failedToLoad = 0;
    };

    Format banner, interstitial, rewarded;
    std::int64_t gameStartTick = 0;
    bool firstTime = true; ///< In the first session, there is no earlier one to report.

    /// Returns the seconds until the first ad and from each ad to the next, in at most 100 characters. In "12_x30-35",
    /// the player left the game for 30 seconds between two ads.
    std::string CalculateTimeDifferences(const std::vector<Moment>& moments) const;
    /// Returns the mean of the seconds from each ad to the next, 0 if there were no ads, or -1 if there was only one.
    static double GetAverageAdLoadTime(const std::vector<Moment>& moments);

    void Describe(engine::Fields& f);
};
