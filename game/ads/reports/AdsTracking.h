#pragma once

#include "game/ads/reports/AdsTrackingInfo.h"
#include "game/core/singletons/AbstractSingleton.h"

/// Counts how often ads were loaded and shown, and why they weren't. The next session reports this as "ad_fail_data" if
/// `sendADIssueTrackingEvent` is set. Don't use this before the saves are loaded.
class AdsTracking : public AbstractSingleton<AdsTracking> {
public:
    static constexpr const char* FileName = "AdsTrackingInfov3";
    static constexpr const char* Key = "AdsTrackingv3";

    /// Call this when the session begins.
    void StartTimer();
    /// Reports the previous session and resets the counters. In the first session, there is nothing to report yet.
    void SendAdInfo();
    const AdsTrackingInfo& Info() const { return info; }

    void LoadBannerCalled() { Count(info.banner.called); }
    void OnBannerAfterCheckResult(AdCheckResult result) { Count(info.banner.afterCheckCounter[result]); }
    void OnBannerAdLoadedEvent();
    void OnBannerAdFailedToLoadEvent() { Count(info.banner.failedToLoad); }

    void ShowInterstitialCalled() { Count(info.interstitial.called); }
    void OnInterstitialAfterCheckResult(AdCheckResult result) { Count(info.interstitial.afterCheckCounter[result]); }
    void OnInterstitialLoadedEvent() { Count(info.interstitial.loaded); }
    void OnInterstitialFailToLoadEvent() { Count(info.interstitial.failedToLoad); }
    void OnInterstitialShown() { NoteShown(info.interstitial); }

    void ShowRewardedCalled() { Count(info.rewarded.called); }
    void OnRewardedAfterCheckResult(AdCheckResult result) { Count(info.rewarded.afterCheckCounter[result]); }
    void OnRewardedLoadedEvent() { Count(info.rewarded.loaded); }
    void OnRewardedAdFailedToLoadEvent() { Count(info.rewarded.failedToLoad); }
    void OnRewardedVideoShown() { NoteShown(info.rewarded); }

    void OnApplicationFocus(bool focused);

    void Init() override;

private:
    void Count(int& counter);
    void NoteShown(AdsTrackingInfo::Format& format);
    void Save() const;

    std::int64_t tempStartTick = 0, applicationLostFocusTick = 0;
    AdsTrackingInfo info;
};
