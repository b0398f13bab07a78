/*
 * Takes ads from the start of the mediation to their close. `WakeUp` starts it, and once it is
 * initialized, each format is requested; every later win repeats this for formats that `rules`
 * hasn't marked. Loading any format, and showing banners or interstitials, goes through `Check`
 * before the mediation is asked. The results come back through the `On...` methods, which update
 * the shared state, such as `IsFullScreenAdShowing` and the start of the cooldown, and then tell
 * the tracking and the observers.
 */
#include "game/ads/NbGameAdManager.h"

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "game/ads/AdPrefs.h"
#include "game/ads/AdStatusTexts.h"
#include "game/ads/mediation/ApplovinMaxAdEventListener.h"
#include "game/ads/reports/AdsTracking.h"
#include "game/analytics/EventNames.h"
#include "game/analytics/PlayerStat.h"
#include "game/core/NbGameManager.h"
#include "game/core/testers/Option.h"
#include "game/core/time/NetworkInfo.h"
#include "game/device/AndroidANRInfo.h"
#include "game/device/DeviceInfo.h"
#include "game/device/system/StatusBarManager.h"
#include "services/ads/AdMediation.h"
#include "services/consent/Consent.h"

engine::Event<> NbGameAdManager::onWakeUp;

void NbGameAdManager::OnCreate() {
    PlayerStat::onSendPlayerStat.Subscribe(this, &NbGameAdManager::CheckForGameWin);
    mediation.listener = object->AddComponent<ApplovinMaxAdEventListener>();
}

void NbGameAdManager::OnDestroy() { services::AdMediation::Instance().Shutdown(); }

bool NbGameAdManager::UsesMediation() {
    // The setting is compared as a number, so a value outside the enum simply matches no network.
    return NbGameManager::settings.adNetwork == static_cast<int>(AdNetworkType::ApplovinMax);
}

// The stored switch has no effect unless the testers' tools are enabled.
bool NbGameAdManager::UsesDummyAd() { return testers::enabled && AdPrefs::useDummyRewardedAds; }

// ---------------------------------------------------------------- the start

void NbGameAdManager::StartAdSDKAfterDelay() {
    CallLaterInRealTime(NbGameManager::settings.delayTimeForAdSDKWakeUp, [this] {
        // The settings must have arrived or failed by now. If they are still on their way, this
        // timer does nothing and isn't repeated, so `WakeUp` has to be called from elsewhere.
        // `isAwake` prevents a second start if that has already happened.
        const RemoteConfigStatus settings = NbGameManager::remoteConfigStatus;
        if (!isAwake && (settings == RemoteConfigStatus::Success || settings == RemoteConfigStatus::Failed)) WakeUp();
    });
}

void NbGameAdManager::WakeUp(std::function<void()> onInitialized) {
    isAwake = true;
    // The callback must be stored before the start, because on an excluded device `StartAdSdk`
    // calls it before it returns.
    onAdSDKInitialized = std::move(onInitialized);
    StartAdSdk();
    onWakeUp();
}

void NbGameAdManager::OnUpdate() {
    // If the game was started without a connection, the ads may have failed to start. They get one more attempt when
    // the connection is back.
    if (!isAwake || restartedOnline || !NbGameManager::IsOfflineMode || NetworkInfo::GetNetworkType() == 0) return;
    restartedOnline = true;
    StartAdSdk();
}

void NbGameAdManager::StartAdSdk() {
    if (isAdSDKInitialized()) return;
    // From here `CanShowAds` refuses with `SDKInitCalled` until `OnAdSDKInitialized` runs. The
    // exits below for missing ad units or another network leave it at that.
    rules.status = AdSDKStatus::InitCalled;
    if (!services::Consent::Instance().canRequestAds) {
        AdStatusTexts::sdkStatus = "UMP hasn't been consented yet.";
        engine::Log::Warning("UMP hasn't been consented yet. The ads start without the player's consent.");
    }
    engine::Log::Info("Calling StartAdSdk.. Ads may now begin! Time since startup: {:.2f} seconds - IsFirstSession: {}",
                      engine::Time::Real(), AdShowRules::IsFirstSession());
    AndroidANRInfo::NewStateEvent("startAdSDK");
    // The cooldown also applies to the first interstitial, which has to wait for the full pause
    // after the start.
    rules.showLastInterstitialTime = NbGameManager::GetUtcNowTicks();
    if (DeviceInfo::IsCurrentDeviceExcluded()) {
        AdStatusTexts::sdkStatus = "Device Excluded";
        // The mediation isn't initialized here, but the status still becomes `Initialized` and
        // whoever waits for the callback gets it.
        return OnAdSDKInitialized();
    }

    const AdUnits units = ChooseAdUnits();
    // One ad unit is enough to go on. Players normally have just the rewarded one.
    if (units.rewarded.empty() && units.banner.empty() && units.interstitial.empty())
        return engine::Log::Warning("Not initing ad network because it has no ad unit.");
    if (!UsesMediation()) {
        // A known network that isn't implemented, such as 1 for `Admob`, ends the start silently.
        // Only a number without a name is logged as an error.
        if (engine::NameOf(static_cast<AdNetworkType>(NbGameManager::settings.adNetwork)).empty())
            engine::Log::Error("No ad network type defined!!!");
        return;
    }

    using services::BannerPosition;
    const BannerPosition position = bannerAdPosition == BannerAdPosition::Top      ? BannerPosition::TopCenter
                                    : bannerAdPosition == BannerAdPosition::Center ? BannerPosition::Centered
                                                                                   : BannerPosition::BottomCenter;
    AdStatusTexts::sdkStatus = "InitApplovinMax";
    mediation.Init(units, {position, bannerBGColor}, [this] { OnAdSDKInitialized(); });
}

void NbGameAdManager::OnAdSDKInitialized() {
    // The exchange lets only the first report through, so the callback and the first requests
    // aren't repeated.
    if (std::exchange(rules.status, AdSDKStatus::Initialized) == AdSDKStatus::Initialized) return;
    if (onAdSDKInitialized) onAdSDKInitialized();
    CheckAndRequestAds();
}

void NbGameAdManager::CheckForGameWin(const PlayerStat& stat, const std::string& eventName) {
    if (eventName != StatConsts::levelComplete) return;
    // A finished level counts as lost if any of these four fields contains "fail" in any case, for
    // example "Failed" or "LEVEL_FAIL".
    for (const std::string* slot : {&stat.endState, &stat.counter, &stat.type, &stat.type2})
        if (engine::text::Lower(*slot).find("fail") != std::string::npos) return;
    // The win is counted before the request so that it already helps to meet the limit. With
    // `showAdsLevel` 5, the fifth win itself can load the first interstitial.
    NbPrefs::Increment<std::int32_t>(AdPrefs::winCount.key);
    CheckAndRequestAds();
}

void NbGameAdManager::CheckAndRequestAds() {
    // A format that was refused earlier has no mark, so it gets another chance here.
    if (!rules.WasRequested(AdType::Banner)) LoadBanner();
    if (!rules.WasRequested(AdType::Interstitial)) loadAvailableInterstitials();
    if (!rules.WasRequested(AdType::Rewarded)) loadAvailableRewardedVideos();
}

AdCheckResult NbGameAdManager::Check(AdType type, bool isLoadCheck, const char* refusal) {
    const AdCheckResult result = rules.CanShowAds(type, isLoadCheck);
    if (result != AdCheckResult::ShowAds) engine::Log::Info("{}: {}", refusal, rules.GetShowAdsDebug(type, result));
    return result;
}

void NbGameAdManager::OnAppFocus(bool focused) {
    if (isAdSDKInitialized() && !IsFullScreenAdShowing) AdsTracking::Instance().OnApplicationFocus(focused);
}

// ---------------------------------------------------------------- banners

void NbGameAdManager::LoadBanner() {
    AdsTracking::Instance().LoadBannerCalled();
    const AdCheckResult result = Check(AdType::Banner, true, "Not loading banner");
    // Only a refusal is reported now. `OnBannerLoaded` reports `ShowAds` when the banner has
    // really arrived.
    if (result != AdCheckResult::ShowAds) AdsTracking::Instance().OnBannerAfterCheckResult(result);
    else if (UsesMediation()) mediation.RequestBannerAd();
}

void NbGameAdManager::HideBanner(bool hide) {
    // The wish is stored before the check, so it survives a refusal, and `OnBannerLoaded` applies
    // it later. A banner that was hidden before it loaded stays hidden.
    bannerShouldBeVisible = !hide;
    if (!hide && Check(AdType::Banner, false, "Not showing banner") != AdCheckResult::ShowAds) return;
    if (UsesMediation()) mediation.HideBanner(hide);
    (hide ? OnBannerHiddenCallback : OnBannerShownCallback)();
}

void NbGameAdManager::DestroyBanner() {
    if (UsesMediation()) mediation.DestroyBannerAd();
    OnBannerDestroyedCallback();
}

float NbGameAdManager::GetBannerHeightInPixels() const {
    return UsesMediation() ? mediation.GetBannerAdHeightPixels() : 0;
}

void NbGameAdManager::OnBannerLoaded() {
    AdsTracking::Instance().OnBannerAdLoadedEvent();
    AdsTracking::Instance().OnBannerAfterCheckResult(AdCheckResult::ShowAds);
    bannerLoaded = true;
    // This applies the stored wish and, if the banner should be visible, checks the rules again.
    // `bannerLoaded` is set first so that observers of the shown event get the right answer from
    // `BannerVisible`.
    HideBanner(!bannerShouldBeVisible);
    OnBannerLoadedCallback();
}

void NbGameAdManager::OnBannerFailedLoaded(NbAdErrorInfo) { AdsTracking::Instance().OnBannerAdFailedToLoadEvent(); }

// ---------------------------------------------------------------- interstitials

void NbGameAdManager::loadAvailableInterstitials() {
    if (Check(AdType::Interstitial, true, "Not loading interstitial") == AdCheckResult::ShowAds && UsesMediation())
        mediation.LoadInterstitial();
}

bool NbGameAdManager::IsInterstitialLoaded() const { return UsesMediation() && mediation.IsInterstitialLoaded(); }

void NbGameAdManager::showLoadedInterstitials() {
    AdsTracking::Instance().ShowInterstitialCalled();
    AdCheckResult result = Check(AdType::Interstitial, false, "Not showing interstitial");
    if (result == AdCheckResult::ShowAds) {
        rules.showLastInterstitialTime = NbGameManager::GetUtcNowTicks();
        // The mediation's answer replaces the result of the rules, so the tracking gets the final
        // one.
        result = mediation.ShowInterstitialAd();
        if (result == AdCheckResult::ShowAds) IsFullScreenAdShowing = true;
    }
    AdsTracking::Instance().OnInterstitialAfterCheckResult(result);
}

void NbGameAdManager::OnInterstitialLoaded() {
    AdsTracking::Instance().OnInterstitialLoadedEvent();
    OnInterstitialLoadedCallback();
}

void NbGameAdManager::OnInterstitialFailedToLoad(NbAdErrorInfo) {
    AdsTracking::Instance().OnInterstitialFailToLoadEvent();
}

void NbGameAdManager::OnInterstitialFailedToShow() {
    IsFullScreenAdShowing = false;
    OnInterstitialFailedToShowCallback();
}

void NbGameAdManager::OnInterstitialShown() {
    IsFullScreenAdShowing = false;
    AdsTracking::Instance().OnInterstitialShown();
    OnInterstitialShownCallback();
}

void NbGameAdManager::OnInterstitialDismissed() {
    // The pause starts anew at the close, so the time spent in the ad doesn't count. With a pause
    // of 60 seconds, the next interstitial waits 60 seconds from here, however long this one was
    // open.
    rules.showLastInterstitialTime = NbGameManager::GetUtcNowTicks();
    StatusBarManager::Show(true);
    OnInterstitialDismissedCallback();
}

// ---------------------------------------------------------------- rewarded ads

void NbGameAdManager::loadAvailableRewardedVideos() {
    // This comes before `Check`, so the format isn't marked as requested and a later call can
    // still load it if the setting changes.
    if (NbGameManager::settings.hideRewarded != 0)
        return engine::Log::Info(
            "AdManager: loadAvailableRewardedVideos Return -  NbGameManager.Instance.hideRewarded.");
    if (Check(AdType::Rewarded, true, "Not loading rewarded") == AdCheckResult::ShowAds && UsesMediation())
        mediation.LoadRewardedAd();
}

bool NbGameAdManager::IsRewardedLoaded() const {
    // The dummy ad counts as loaded at any time, even if another network is set.
    return (UsesMediation() && mediation.IsRewardedLoaded()) || UsesDummyAd();
}

AdCheckResult NbGameAdManager::showLoadedRewarded(const PlayerStat* info) {
    AdsTracking::Instance().ShowRewardedCalled();
    AdCheckResult result = AdCheckResult::ShowAds;
    // A rewarded ad isn't checked against the rules here, only against an ad that is already
    // playing. That case is reported as `NO_AD_LOADED`.
    if (IsFullScreenAdShowing) result = AdCheckResult::NO_AD_LOADED;
    else if (UsesDummyAd()) ShowDummyRewardedAd();
    else result = mediation.ShowRewardedAd(info);
    // The flag is set after the request, so a failure must not be reported inside it. The failure
    // would clear the flag first, this line would set it again, and all later rewarded ads would
    // be refused.
    if (result == AdCheckResult::ShowAds) IsFullScreenAdShowing = true;
    AdsTracking::Instance().OnRewardedAfterCheckResult(result);
    return result;
}

/// Shows the house ad without the mediation, and calls the mediation's hooks itself.
void NbGameAdManager::ShowDummyRewardedAd() {
    engine::Log::Info("NbGameAdManager: Showing dummy rewarded ad with 15s duration");
    services::AdDisplay* display = services::AdMediation::Instance().display;
    // Both methods are virtual, so the calls reach the overrides in `GameAdManager`, which pay the
    // player as they do for a real ad.
    const services::AdDisplay::Callbacks hooks{.watched = [this] { OnRewardedVideoReceivedReward(); },
                                               .closed = [this] { OnRewardedVideoDismissed(); }};
    if (display != nullptr && display->Play(services::AdFormat::Rewarded, hooks)) return OnRewardedAdDisplayedEvent();
    engine::Log::Error("NbGameAdManager: The dummy rewarded ad can't be shown");
    // The request has already been answered with `ShowAds` when this runs, so the caller learns of
    // the failure only from this hook.
    CallLaterInRealTime(0, [this] { OnRewardedAdFailedToDisplay(); }); // like the mediation, never inside the request
}

void NbGameAdManager::loadAvailableAppOpenAd() {
    if (NbGameManager::GetExperimentValue("hideAppOpenAd") != 0)
        engine::Log::Info("AdManager: loadAvailableAppOpenAd Return -  NbGameManager.Instance.hideAppOpenAd.");
}

void NbGameAdManager::OnRewardedVideoLoaded() {
    OnRewardedVideoLoadedCallback();
    AdsTracking::Instance().OnRewardedLoadedEvent();
}

void NbGameAdManager::OnRewardedAdFailedToLoad(NbAdErrorInfo) {
    AdsTracking::Instance().OnRewardedAdFailedToLoadEvent();
}

void NbGameAdManager::OnRewardedAdDisplayedEvent() { AdsTracking::Instance().OnRewardedVideoShown(); }

void NbGameAdManager::OnRewardedAdFailedToDisplay() {
    // The flag is cleared before the event so that an observer can ask for another ad at once.
    IsFullScreenAdShowing = false;
    OnRewardedAdFailedToDisplayCallback();
}

// The ad is still open at this point, so `IsFullScreenAdShowing` stays set until the ad is
// dismissed.
void NbGameAdManager::OnRewardedVideoReceivedReward() { OnRewardedVideoRewardGivenCallback(); }

void NbGameAdManager::OnRewardedVideoDismissed() {
    IsFullScreenAdShowing = false;
    // A rewarded ad restarts the interstitials' cooldown too, so that one doesn't directly follow
    // the other.
    rules.showLastInterstitialTime = NbGameManager::GetUtcNowTicks();
    StatusBarManager::Show(true);
    OnRewardedVideoDismissedCallback();
}
