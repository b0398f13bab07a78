#pragma once

#include "engine/core/Event.h"
#include "game/ads/AdTypes.h"
#include "services/ads/AdDisplay.h"

class ApplovinMaxAdEventListener;
class PlayerStat;

/// The ad unit of each format. A format without a unit is never served. Ad units are settings of the deployment, so
/// never log them.
struct AdUnits {
    std::string banner, interstitial, rewarded;
};

/// Sends the game's requests to the mediation. Refuses requests before the mediation has started, and for a format
/// without a unit.
class ApplovinMaxController : public engine::Subscriber {
public:
    engine::Ref<ApplovinMaxAdEventListener> listener;

    /// Can only succeed once per run.
    void Init(AdUnits units, services::BannerLook bannerLook, std::function<void()> onAdSDKInitialized);

    void RequestBannerAd();
    void HideBanner(bool hide);
    void DestroyBannerAd();
    /// Returns -1 if the mediation serves no banners.
    float GetBannerAdHeightPixels() const;

    bool IsInterstitialLoaded() const { return IsLoaded(services::AdFormat::Interstitial); }
    void LoadInterstitial();
    AdCheckResult ShowInterstitialAd();

    bool IsRewardedLoaded() const { return IsLoaded(services::AdFormat::Rewarded); }
    void LoadRewardedAd();
    AdCheckResult ShowRewardedAd(const PlayerStat* info);

private:
    void OnSdkInitialized();
    const std::string& UnitOf(services::AdFormat format) const;
    bool IsLoaded(services::AdFormat format) const;
    /// Returns `ShowAds` if the mediation is running and the format has a unit.
    AdCheckResult Guard(services::AdFormat format) const;
    bool Serves(services::AdFormat format) const { return Guard(format) == AdCheckResult::ShowAds; }
    AdCheckResult CheckReady(services::AdFormat format) const;

    AdUnits units;
    services::BannerLook bannerLook;
    std::function<void()> onAdSDKInitialized;
};
