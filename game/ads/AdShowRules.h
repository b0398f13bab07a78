#pragma once

#include "game/ads/AdTypes.h"

#include <cstdint>
#include <string>

/// Decides whether an ad may be loaded or shown. Rewarded ads, which the player asks for, only wait for start-up.
/// Banners and interstitials also need `showAds` and a number of wins, and interstitials need a pause after the last
/// ad. The wins and the pause aren't needed if `IsOrganicUser` returns false and `delayAdsForNonOrganics` is off.
class AdShowRules {
public:
    AdSDKStatus status = AdSDKStatus::InitNotCalled;
    /// The start of the cooldown, in UTC ticks: when the ads were started, or the last full-screen ad was closed.
    /// Interstitials also set it when they are shown.
    std::int64_t showLastInterstitialTime = 0;

    /// Checks whether an ad may be loaded or shown. A format that has passed every check counts as requested.
    AdCheckResult CanShowAds(AdType type, bool isLoadCheck);
    /// Returns a text about why an ad isn't allowed, for the log and the testers' overlay.
    std::string GetShowAdsDebug(AdType type, AdCheckResult reason) const;

    bool WasRequested(AdType type) const { return (adUnitsRequestedByte & BitOf(type)) != 0; }
    void SetAdLoadedCheck(AdType type) { adUnitsRequestedByte |= BitOf(type); }

    static AdCheckResult MapCooldownAdCheckWithTimeRemaining(double secondsRemaining);
    /// Returns whether this is the installation's first session. If so, also stores that in the prefs.
    static bool IsFirstSession();

private:
    static std::uint32_t BitOf(AdType type) { return 2u << static_cast<int>(type); }
    static bool CanAdShowChecksAndroid(AdType type);
    static bool GameSpecificChecks(AdType type);
    double CooldownSecondsLeft() const;

    std::uint32_t adUnitsRequestedByte = 0;
};
