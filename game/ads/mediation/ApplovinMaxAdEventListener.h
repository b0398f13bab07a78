#pragma once

#include "engine/scene/Component.h"
#include "game/ads/reports/AdEventReporter.h"

class NbGameAdManager;
namespace services {
struct AdError;
}

/// Passes the mediation's events to the reports, and to the ad manager on the same object. Also loads the next ad: at
/// once after one was shown, and after growing pauses if loading fails.
class ApplovinMaxAdEventListener : public engine::Component {
public:
    AdEventReporter reporter;

    /// Returns the seconds until the next attempt, after `consecutiveFails` failures in a row.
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
