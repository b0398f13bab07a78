#pragma once

#include "engine/scene/Component.h"
#include "game/ads/AdShowRules.h"
#include "game/ads/mediation/ApplovinMaxController.h"

#include <map>
#include <vector>

class PlayerStat;

/// Starts the ad mediation, loads and shows what the show rules allow, and tells who listens what became of an ad.
/// Features don't call it: they offer ads through `AdOffer`.
class NbGameAdManager : public engine::Component {
public:
    // ------------------------------------------------ the start

    /// Wakes the ads after the published delay, once a run.
    void StartAdSDKAfterDelay();
    void WakeUp(std::function<void()> onAdSDKInitialized = {});
    /// Nothing happens once it has succeeded.
    void StartAdSdk();
    bool isAdSDKInitialized() const { return rules.status == AdSDKStatus::Initialized; }
    static engine::Event<> onWakeUp;

    /// Asks for each format that the rules haven't let through yet.
    void CheckAndRequestAds();

    AdShowRules rules;
    ApplovinMaxController mediation;
    /// From the request to show an ad until it is closed; for an interstitial, until it is displayed.
    bool IsFullScreenAdShowing = false;

    // ------------------------------------------------ formats

    void LoadBanner();
    void HideBanner(bool hide);
    /// No other banner is requested in this run.
    void DestroyBanner();
    /// -1 while the mediation can't tell.
    float GetBannerHeightInPixels() const;
    bool BannerVisible() const { return bannerShouldBeVisible && bannerLoaded; }
    bool ShowBanner() const { return bannerShouldBeVisible; }
    BannerAdPosition bannerAdPosition = BannerAdPosition::Bottom;
    engine::Color bannerBGColor{0, 0, 0, 0};

    void loadAvailableInterstitials();
    void showLoadedInterstitials();
    bool IsInterstitialLoaded() const;

    void loadAvailableRewardedVideos();
    /// The record names the placement, for the reports.
    AdCheckResult showLoadedRewarded(const PlayerStat* info);
    bool IsRewardedLoaded() const;

    /// No unit serves such ads, so all that it can do is to say that they are switched off.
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

    /// The player's level, for revenue reports.
    virtual int GetGameProgress() const = 0;

    void OnCreate() override;
    void OnUpdate() override;
    void OnAppFocus(bool focused) override;
    void OnDestroy() override;

protected:
    /// The units that this player is served from. Asked once, when the ads start.
    virtual AdUnits ChooseAdUnits() const = 0;

private:
    static bool UsesMediation();
    static bool UsesDummyAd();
    /// Logs why not, when it isn't.
    AdCheckResult Check(AdType type, bool isLoadCheck, const char* refusal);
    void OnAdSDKInitialized();
    void CheckForGameWin(const PlayerStat& stat, const std::string& eventName);
    void ShowDummyRewardedAd();

    std::function<void()> onAdSDKInitialized;
    bool isAwake = false, restartedOnline = false;
    bool bannerShouldBeVisible = true, bannerLoaded = false;
};
