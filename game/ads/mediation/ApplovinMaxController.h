#pragma once

#include "engine/core/Event.h"
#include "game/ads/AdTypes.h"
#include "services/ads/AdDisplay.h"

class ApplovinMaxAdEventListener;
class PlayerStat;

/// The ad unit of each format. A format without one is never served. Units are settings of the deployment: never log
/// them.
struct AdUnits {
    std::string banner, interstitial, rewarded;
};

/// Everything that the game asks of the mediation. Before its start, and for a format without a unit, it refuses.
class ApplovinMaxController : public engine::Subscriber {
public:
    engine::Ref<ApplovinMaxAdEventListener> listener;

    /// Succeeds once a run.
    void Init(AdUnits units, services::BannerLook bannerLook, std::function<void()> onAdSDKInitialized);

    void RequestBannerAd();
    void HideBanner(bool hide);
    void DestroyBannerAd();
    /// -1 when it can't tell.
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
    /// `ShowAds` when the mediation runs and the format has a unit.
    AdCheckResult Guard(services::AdFormat format) const;
    bool Serves(services::AdFormat format) const { return Guard(format) == AdCheckResult::ShowAds; }
    AdCheckResult CheckReady(services::AdFormat format) const;

    AdUnits units;
    services::BannerLook bannerLook;
    std::function<void()> onAdSDKInitialized;
};
