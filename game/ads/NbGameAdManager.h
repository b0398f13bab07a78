#pragma once

#include "engine/scene/Component.h"
#include "game/ads/AdShowRules.h"
#include "game/ads/mediation/ApplovinMaxController.h"

#include <map>
#include <vector>

class PlayerStat;

/// Starts the ad mediation, loads and shows the ads that the rules allow, and raises events about their results.
/// Features offer ads through `AdOffer` instead.
class NbGameAdManager : public engine::Component {
public:
    // ------------------------------------------------ the start

    /// Starts the ads after the delay in the settings, once per run.
    void StartAdSDKAfterDelay();
    void WakeUp(std::function<void()> onAdSDKInitialized = {});
    /// Does nothing if the ads have already been started successfully.
    void StartAdSdk();
    bool isAdSDKInitialized() const { return rules.status == AdSDKStatus::Initialized; }
    static engine::Event<> onWakeUp;

    /// Requests an ad of each format that doesn't count as requested yet.
    void CheckAndRequestAds();

    AdShowRules rules;
    ApplovinMaxController mediation;
    /// Set while a full-screen ad is shown or about to be. An interstitial clears it as soon as it is displayed.
    bool IsFullScreenAdShowing = false;

    // ------------------------------------------------ formats

    void LoadBanner();
    void HideBanner(bool hide);
    void DestroyBanner();
    /// Returns 0 or -1 if there are no banners.
    float GetBannerHeightInPixels() const;
    bool BannerVisible() const { return bannerShouldBeVisible && bannerLoaded; }
    bool ShowBanner() const { return bannerShouldBeVisible; }
    BannerAdPosition bannerAdPosition = BannerAdPosition::Bottom;
    engine::Color bannerBGColor{0, 0, 0, 0};

    void loadAvailableInterstitials();
    void showLoadedInterstitials();
    bool IsInterstitialLoaded() const;

    void loadAvailableRewardedVideos();
    /// `info` names the placement, for the reports.
    AdCheckResult showLoadedRewarded(const PlayerStat* info);
    bool IsRewardedLoaded() const;

    /// There is no ad unit for this format, so all that this can do is to log that such ads are switched off.
    static void loadAvailableAppOpenAd();

    // ------------------------------------------------ for observers

    engine::Event<> OnBannerLoadedCallback, OnBannerDestroyedCallback, OnBannerHiddenCallback, OnBannerShownCallback;
    engine::Event<> OnInterstitialLoadedCallback, OnInterstitialFailedToShowCallback, OnInterstitialDismissedCallback,
        OnInterstitialShownCallback;
    engine::Event<> OnRewardedVideoLoadedCallback, OnRewardedAdFailedToDisplayCallback,
        OnRewardedVideoRewardGivenCallback, OnRewardedVideoDismissedCallback;

    // ------------------------------------------------ what the mediation's listener reports

    void OnBannerLoaded();
    void OnBannerFailedLoaded(NbAdErrorInfo error);
    void OnInterstitialLoaded();
    void OnInterstitialFailedToLoad(NbAdErrorInfo error);
    void OnInterstitialFailedToShow();
    void OnInterstitialShown();
    void OnInterstitialDismissed();
    void OnRewardedVideoLoaded();
    void OnRewardedAdFailedToLoad(NbAdErrorInfo error);
    void OnRewardedAdDisplayedEvent();
    virtual void OnRewardedAdFailedToDisplay();
    virtual void OnRewardedVideoReceivedReward();
    virtual void OnRewardedVideoDismissed();

    /// Returns the player's level for revenue reports, or -1 if the game has no levels.
    virtual int GetGameProgress() const = 0;

    void OnCreate() override;
    void OnUpdate() override;
    void OnAppFocus(bool focused) override;
    void OnDestroy() override;

protected:
    /// Returns the ad units for this player.
    virtual AdUnits ChooseAdUnits() const = 0;

private:
    static bool UsesMediation();
    static bool UsesDummyAd();
    /// If the ad isn't allowed, logs why.
    AdCheckResult Check(AdType type, bool isLoadCheck, const char* refusal);
    void OnAdSDKInitialized();
    void CheckForGameWin(const PlayerStat& stat, const std::string& eventName);
    void ShowDummyRewardedAd();

    std::function<void()> onAdSDKInitialized;
    bool isAwake = false, restartedOnline = false;
    bool bannerShouldBeVisible = true, bannerLoaded = false;
};
