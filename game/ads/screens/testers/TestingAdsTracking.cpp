// Lets testers call `AdsTracking` by hand, to try its report without any ads.

#include "engine/core/Random.h"
#include "game/ads/reports/AdsTracking.h"
#include "game/core/testers/Option.h"
#include "game/persistence/record/UserData.h"

namespace {

// The type of the method pointer chooses between the two overloads: hooks without arguments come
// here, and those that take a check result go to the one below. The tracking must not be used
// before the saves are loaded, so every line needs the user data.
testers::Action TrackingLine(const char* name, void (AdsTracking::*hook)()) {
    return {"Ads Tracking", name, [hook] { (AdsTracking::Instance().*hook)(); }, {.needs = &UserData::Available}};
}

testers::Action TrackingLine(const char* name, void (AdsTracking::*hook)(AdCheckResult)) {
    const auto withAnyResult = [hook] {
        // The upper bound is left out, so the number is always a valid result. It is drawn anew on
        // each tap, so repeated taps spread over the different counters.
        const int result = engine::Random::Decoration().Range(0, adCheckResultCount);
        (AdsTracking::Instance().*hook)(static_cast<AdCheckResult>(result));
    };
    return {"Ads Tracking", name, withAnyResult, {.needs = &UserData::Available}};
}

// The two "Dismissed" lines call the hooks for a shown ad. "SendEvent" also resets the counters,
// so read any values you want to compare before you tap it.
const testers::Action trackingActions[] = {
    TrackingLine("LoadBannerCalled", &AdsTracking::LoadBannerCalled),
    TrackingLine("OnBannerAfterCheckResult", &AdsTracking::OnBannerAfterCheckResult),
    TrackingLine("OnBannerAdLoadedEvent", &AdsTracking::OnBannerAdLoadedEvent),
    TrackingLine("OnBannerAdFailedToLoadEvent", &AdsTracking::OnBannerAdFailedToLoadEvent),
    TrackingLine("ShowInterstitialCalled", &AdsTracking::ShowInterstitialCalled),
    TrackingLine("OnInterstitialAfterCheckResult", &AdsTracking::OnInterstitialAfterCheckResult),
    TrackingLine("OnInterstitialLoadedEvent", &AdsTracking::OnInterstitialLoadedEvent),
    TrackingLine("OnInterstitialFailToLoadEvent", &AdsTracking::OnInterstitialFailToLoadEvent),
    TrackingLine("OnInterstitialDismissed", &AdsTracking::OnInterstitialShown),
    TrackingLine("ShowRewardedCalled", &AdsTracking::ShowRewardedCalled),
    TrackingLine("OnRewardedAfterCheckResult", &AdsTracking::OnRewardedAfterCheckResult),
    TrackingLine("OnRewardedLoadedEvent", &AdsTracking::OnRewardedLoadedEvent),
    TrackingLine("OnRewardedAdFailedToLoadEvent", &AdsTracking::OnRewardedAdFailedToLoadEvent),
    TrackingLine("OnRewardedVideoDismissed", &AdsTracking::OnRewardedVideoShown),
    TrackingLine("SendEvent", &AdsTracking::SendAdInfo)};

/// Returns the mean time between rewarded ads.
double SecondsBetweenAds() {
    // Reads rewarded ads only. Moments at 10, 16 and 21 seconds give 5.5, while 0 means no ads yet
    // and -1 means a single one.
    return AdsTrackingInfo::GetAverageAdLoadTime(AdsTracking::Instance().Info().rewarded.moments);
}
const testers::Option averageOption{
    "Ads Tracking", "GetAverageAdLoadTime", &SecondsBetweenAds, {.needs = &UserData::Available}};

} // namespace
