#pragma once

#include "game/ads/AdTypes.h"

#include <cstdint>
#include <string>

/// Decides whether an ad may be loaded or shown. Rewarded ads, which the player asks for, only wait for the start;
/// banners and interstitials also for a number of wins, and interstitials for a pause after the last ad.
class AdShowRules {
public:
    AdSDKStatus status = AdSDKStatus::InitNotCalled;
    /// UTC ticks of the start or the last full-screen ad: the interstitials' cooldown counts from here.
    std::int64_t showLastInterstitialTime = 0;

    /// A format that passes every check counts as requested from then on.
    AdCheckResult CanShowAds(AdType type, bool isLoadCheck);
    /// Why not, for the log and the testers' overlay.
    std::string GetShowAdsDebug(AdType type, AdCheckResult reason) const;

    bool WasRequested(AdType type) const { return (adUnitsRequestedByte & BitOf(type)) != 0; }
    void SetAdLoadedCheck(AdType type) { adUnitsRequestedByte |= BitOf(type); }

    static AdCheckResult MapCooldownAdCheckWithTimeRemaining(double secondsRemaining);
    /// Notes it in the prefs, when it is.
    static bool IsFirstSession();

private:
    static std::uint32_t BitOf(AdType type) { return 2u << static_cast<int>(type); }
    static bool CanAdShowChecksAndroid(AdType type);
    static bool GameSpecificChecks(AdType type);
    double CooldownSecondsLeft() const;

    std::uint32_t adUnitsRequestedByte = 0;
};
