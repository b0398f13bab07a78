/*
 * Passes the events of the ad SDK on to the ad manager, the reporter and the status texts. It also
 * keeps interstitials and rewarded ads in supply: the next one is requested as soon as one is
 * closed or can't be displayed, and after a growing delay if loading fails. A count of failures
 * for each of the two formats sets that delay, and a successful load clears it. Banners are only
 * reported, and no new load is requested for them here.
 */
#include "game/ads/mediation/ApplovinMaxAdEventListener.h"

#include "game/ads/AdStatusTexts.h"
#include "game/ads/NbGameAdManager.h"
#include "game/ads/mediation/ApplovinMaxLogger.h"
#include "game/core/NbGameManager.h"
#include "services/ads/AdMediation.h"

#include <algorithm>
#include <cmath>

using services::AdError;
using services::AdFormat;
using services::AdInfo;

namespace {
void LogAdEvent(const AdInfo& ad, std::string_view what) {
    ApplovinMaxLogger::Log(fmt::format("ApplovinMax {} {}", engine::NameOf(ad.format), what));
}
} // namespace

// Every subscription made here must also be ended in OnDisable, where `this` is the key to find
// it.
void ApplovinMaxAdEventListener::OnEnable() {
    auto& sdk = services::AdMediation::Instance();
    sdk.onInitialized.Subscribe(this, &ApplovinMaxAdEventListener::OnSdkInitialized);
    sdk.onLoaded.Subscribe(this, &ApplovinMaxAdEventListener::OnLoaded);
    sdk.onLoadFailed.Subscribe(this, &ApplovinMaxAdEventListener::OnLoadFailed);
    sdk.onDisplayed.Subscribe(this, &ApplovinMaxAdEventListener::OnDisplayed);
    sdk.onDisplayFailed.Subscribe(this, &ApplovinMaxAdEventListener::OnDisplayFailed);
    sdk.onReward.Subscribe(this, &ApplovinMaxAdEventListener::OnReward);
    sdk.onHidden.Subscribe(this, &ApplovinMaxAdEventListener::OnHidden);
    sdk.onClicked.Subscribe(this, [this](const AdInfo& ad) { reporter.Clicked(ad); });
    sdk.onRevenuePaid.Subscribe(
        this, [this](const AdInfo& ad) { reporter.OnAdRevenuePaidEvent(ad, Manager().GetGameProgress()); });
}

void ApplovinMaxAdEventListener::OnDisable() {
    auto& sdk = services::AdMediation::Instance();
    sdk.onInitialized.Unsubscribe(this);
    // The failure events also carry an error and so have another type than the rest, which is why
    // one loop can't cover them all.
    for (auto* event : {&sdk.onLoadFailed, &sdk.onDisplayFailed}) event->Unsubscribe(this);
    for (auto* event :
         {&sdk.onLoaded, &sdk.onDisplayed, &sdk.onReward, &sdk.onHidden, &sdk.onClicked, &sdk.onRevenuePaid})
        event->Unsubscribe(this);
}

void ApplovinMaxAdEventListener::OnAppPause(bool paused) {
    if (paused) reporter.CheckForSuspiciousBannerRedirect();
}

// The manager must be a component of the same object, as nearly every handler relies on it.
NbGameAdManager& ApplovinMaxAdEventListener::Manager() const { return *GetComponent<NbGameAdManager>(); }

void ApplovinMaxAdEventListener::OnSdkInitialized() { reporter.BeginSession(); }

void ApplovinMaxAdEventListener::OnLoaded(const AdInfo& ad) {
    LogAdEvent(ad, "loaded");
    switch (ad.format) {
    case AdFormat::Banner:
        AdStatusTexts::bannerStatus = "loaded : " + ad.networkName;
        reporter.BannerLoaded(ad);
        return Manager().OnBannerLoaded();
    case AdFormat::Interstitial:
        AdStatusTexts::interstitialStatus = "loaded : " + ad.networkName;
        // The next failure then counts as the first again and gets the shortest delay.
        consecutiveInterstitialFails = 0;
        return Manager().OnInterstitialLoaded();
    case AdFormat::Rewarded:
        AdStatusTexts::rewardedStatus = "OnRewardedAdLoadedEvent";
        consecutiveRewardedFails = 0;
        return Manager().OnRewardedVideoLoaded();
    }
}

void ApplovinMaxAdEventListener::OnLoadFailed(const AdInfo& ad, const AdError& error) {
    const NbAdErrorInfo info{static_cast<int>(error.code)};
    LogAdEvent(ad, fmt::format("failed to load : {} : {}", info.errorCode, error.message));
    switch (ad.format) {
    case AdFormat::Banner:
        AdStatusTexts::bannerStatus = "Banner failed : " + error.message;
        Manager().OnBannerFailedLoaded(info);
        break;
    case AdFormat::Interstitial:
        AdStatusTexts::interstitialStatus = "Inters fail : " + error.message;
        Manager().OnInterstitialFailedToLoad(info);
        // The count goes up before the delay is worked out, so the first failure already counts as
        // 1.
        CallLater(GetRetryDelay(++consecutiveInterstitialFails), &ApplovinMaxAdEventListener::LoadInterstitialAd);
        break;
    case AdFormat::Rewarded:
        AdStatusTexts::rewardedStatus = "Rewarded fail : " + error.message;
        Manager().OnRewardedAdFailedToLoad(info);
        CallLater(GetRetryDelay(++consecutiveRewardedFails), &ApplovinMaxAdEventListener::LoadRewardedAd);
        break;
    }
}

// Any format but an interstitial is taken for a rewarded ad, here as well as in OnDisplayFailed
// and OnHidden.
void ApplovinMaxAdEventListener::OnDisplayed(const AdInfo& ad) {
    if (ad.format == AdFormat::Interstitial) return Manager().OnInterstitialShown();
    reporter.RewardedDisplayed(ad);
    Manager().OnRewardedAdDisplayedEvent();
}

void ApplovinMaxAdEventListener::OnDisplayFailed(const AdInfo& ad, const AdError& error) {
    LogAdEvent(ad, fmt::format("failed to display : {} : {}", static_cast<int>(error.code), error.message));
    if (ad.format == AdFormat::Interstitial) {
        AdStatusTexts::interstitialStatus = "Inters fail to disp : " + error.message;
        Manager().OnInterstitialFailedToShow();
        // The next load starts at once, but this failure still counts. If that load fails too, the
        // count is 2 and the wait is longer. Rewarded ads don't count failed displays.
        ++consecutiveInterstitialFails;
        return LoadInterstitialAd();
    }
    AdStatusTexts::rewardedStatus = "Rewarded fail to disp : " + error.message;
    Manager().OnRewardedAdFailedToDisplay();
    LoadRewardedAd();
}

// Only reports the reward. The next ad is requested when this one is hidden.
void ApplovinMaxAdEventListener::OnReward(const AdInfo&) {
    AdStatusTexts::rewardedStatus = "OnRewardedAdReceivedRewardEvent";
    Manager().OnRewardedVideoReceivedReward();
}

void ApplovinMaxAdEventListener::OnHidden(const AdInfo& ad) {
    if (ad.format == AdFormat::Interstitial) {
        AdStatusTexts::interstitialStatus = "OnInterstitialDismissedEvent";
        Manager().OnInterstitialDismissed();
        return LoadInterstitialAd();
    }
    Manager().OnRewardedVideoDismissed();
    LoadRewardedAd();
}

void ApplovinMaxAdEventListener::LoadInterstitialAd() { Manager().loadAvailableInterstitials(); }
void ApplovinMaxAdEventListener::LoadRewardedAd() { Manager().loadAvailableRewardedVideos(); }

// Gives the wait before the next try. By default it doubles with each failure, 2, 4, 8 and so on,
// up to 64 or the limit in the settings, whichever is lower.
double ApplovinMaxAdEventListener::GetRetryDelay(int consecutiveFails) {
    const auto doubling = [=](int maxTimes) { return std::pow(2.0, std::min(maxTimes, consecutiveFails)); };
    // Without a game manager, neither settings nor experiments are consulted, and the wait stops
    // growing at 16.
    if (!NbGameManager::Available()) return doubling(4);
    const double longest = NbGameManager::settings.maxAdRefetchDelay;
    // These users wait 8 at most, and the experiment doesn't apply to them.
    if (NbGameManager::IsIncentUser()) return std::min(doubling(3), longest);
    switch (NbGameManager::GetExperimentValue("adRefreshLogic")) {
    // Grows by 10 with each failure and ignores the limit: the tenth failure gives 100. Case 2 is
    // the same with the limit.
    case 1: return 10.0 * consecutiveFails;
    case 2: return std::min(10.0 * consecutiveFails, longest);
    default: return std::min(doubling(6), longest);
    }
}
