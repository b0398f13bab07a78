#pragma once

#include "engine/scene/Component.h"
#include "game/ads/reports/AdEventReporter.h"

class NbGameAdManager;
namespace services {
struct AdError;
}

/// Hands the mediation's events to the ad manager on its object and to the reports, and sees to it that the next ad is
/// loaded: at once after one was shown, and with growing pauses after loads that failed.
class ApplovinMaxAdEventListener : public engine::Component {
public:
    AdEventReporter reporter;

    /// Seconds until the next try, after so many failures in a row.
    static double GetRetryDelay(int consecutiveFails);

    void OnEnable() override;
    void OnDisable() override;
    void OnAppPause(bool paused) override;

private:
    NbGameAdManager& Manager() const;
    void OnSdkInitialized();
    void OnLoaded(const services::AdInfo& ad);
    void OnLoadFailed(const services::AdInfo& ad, const services::AdError& error);
    void OnDisplayed(const services::AdInfo& ad);
    void OnDisplayFailed(const services::AdInfo& ad, const services::AdError& error);
    void OnReward(const services::AdInfo& ad);
    void OnHidden(const services::AdInfo& ad);
    void LoadInterstitialAd();
    void LoadRewardedAd();

    int consecutiveInterstitialFails = 0, consecutiveRewardedFails = 0;
};
