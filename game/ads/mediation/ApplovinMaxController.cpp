/*
 * Forwards the game's ad requests to the mediation SDK and notes their progress in
 * `AdStatusTexts`. `Init` stores the units and starts the SDK, whose callback mutes it and then
 * runs the caller's callback. Banner, load and show requests pass through `Guard`, which refuses
 * them until the SDK is initialized and whenever the format's unit is empty. Showing a full-screen
 * ad also needs a loaded one. `listener` must be set before that, because both show methods use
 * its reporter.
 */
#include "game/ads/mediation/ApplovinMaxController.h"

#include "engine/core/Text.h"
#include "game/ads/AdPrefs.h"
#include "game/ads/AdStatusTexts.h"
#include "game/ads/mediation/ApplovinMaxAdEventListener.h"
#include "game/ads/mediation/ApplovinMaxLogger.h"
#include "game/core/NbGameManager.h"
#include "game/core/settings/Deployment.h"
#include "services/ads/AdMediation.h"
#include "services/consent/Consent.h"

using services::AdFormat;
using services::AdMediation;

// A call after a successful start changes nothing, and its `onInitialized` is dropped without
// being run.
void ApplovinMaxController::Init(AdUnits newUnits, services::BannerLook look, std::function<void()> onInitialized) {
    AdMediation& sdk = AdMediation::Instance();
    if (sdk.IsInitialized())
        return engine::Log::Error("Applovin already initiazlied, returning! But check why its been called twice");
    AdStatusTexts::sdkStatus = "Applovin Init";
    units = std::move(newUnits);
    bannerLook = look;
    onAdSDKInitialized = std::move(onInitialized);

    sdk.onInitialized.Unsubscribe(this); // may be left from a start that failed
    // Subscribes before `Initialize`, so that the event can't be missed however soon it is raised.
    sdk.onInitialized.Subscribe(this, &ApplovinMaxController::OnSdkInitialized);
    sdk.verboseLogging = AdPrefs::verboseLogging;
    sdk.hasUserConsent = services::Consent::Instance().AllowsStorage();
    // Reads the member `units`, because `newUnits` was moved from above.
    sdk.Initialize(Deployment::Text("ads/sdkKey"), {units.banner, units.interstitial, units.rewarded});
}

void ApplovinMaxController::OnSdkInitialized() {
    ApplovinMaxLogger::Log(AdStatusTexts::sdkStatus = "Applovin sdk initialized");
    // Comes before the callback, so that an ad requested in there already finds the SDK muted.
    AdMediation::Instance().muted = true;
    // The callback may be empty, and calling an empty `std::function` throws.
    if (onAdSDKInitialized) onAdSDKInitialized();
    AdStatusTexts::canShowAdsStatus = "Ad sdk initialized";
    if (!Serves(AdFormat::Banner)) AdStatusTexts::bannerStatus = "No banner ad unit";
    if (!Serves(AdFormat::Interstitial)) AdStatusTexts::interstitialStatus = "No interstitial ad unit";
    if (!Serves(AdFormat::Rewarded)) AdStatusTexts::rewardedStatus = "No rewarded ad unit";
}

const std::string& ApplovinMaxController::UnitOf(AdFormat format) const {
    return format == AdFormat::Banner     ? units.banner
           : format == AdFormat::Rewarded ? units.rewarded
                                          : units.interstitial;
}

// Unlike `Guard`, this logs nothing. The SDK is not asked about an empty unit.
bool ApplovinMaxController::IsLoaded(AdFormat format) const {
    return !UnitOf(format).empty() && AdMediation::Instance().IsReady(format, UnitOf(format));
}

// Here `ShowAds` only means that the format may be requested, not that an ad is loaded.
// `CheckReady` adds that test. A start that is still pending hides a missing unit, because it is
// checked first.
AdCheckResult ApplovinMaxController::Guard(AdFormat format) const {
    if (!AdMediation::Instance().IsInitialized()) {
        ApplovinMaxLogger::Log("Applovin is not initialized yet.");
        return AdCheckResult::SDKNotInit;
    }
    if (!UnitOf(format).empty()) return AdCheckResult::ShowAds;
    ApplovinMaxLogger::Log(fmt::format("No {0} ad unit to Init {0}", engine::text::Lower(engine::NameOf(format))));
    return AdCheckResult::NO_AD_UNIT_ID;
}

AdCheckResult ApplovinMaxController::CheckReady(AdFormat format) const {
    if (const AdCheckResult result = Guard(format); result != AdCheckResult::ShowAds) return result;
    if (IsLoaded(format)) return AdCheckResult::ShowAds;
    ApplovinMaxLogger::Log(fmt::format("{} ad not loaded", engine::NameOf(format)));
    return AdCheckResult::NO_AD_LOADED;
}

// ---------------------------------------------------------------- banners

void ApplovinMaxController::RequestBannerAd() {
    if (!NbGameManager::showAds) return engine::Log::Warning("Ads not allowed. VIP user.");
    if (!Serves(AdFormat::Banner)) return;
    // The banner must exist before `ShowBanner` can show it.
    AdMediation::Instance().CreateBanner(units.banner, bannerLook);
    AdStatusTexts::bannerStatus = "Banner requested";
    AdMediation::Instance().ShowBanner();
    ApplovinMaxLogger::Log("Ads - Sent banner request");
}

void ApplovinMaxController::HideBanner(bool hide) {
    if (!Serves(AdFormat::Banner)) return;
    std::string& status = AdStatusTexts::bannerStatus;
    if (hide) {
        status = "hide banner";
        return AdMediation::Instance().HideBanner();
    }
    // Keeps a status that already tells of a loaded banner. After hiding, the status is "hide
    // banner", which doesn't contain "loaded", so it becomes "show banner".
    if (status.find("loaded") == std::string::npos) status = "show banner";
    AdMediation::Instance().ShowBanner();
}

void ApplovinMaxController::DestroyBannerAd() {
    if (!Serves(AdFormat::Banner)) return;
    AdStatusTexts::bannerStatus = "Banner destroyed";
    AdMediation::Instance().DestroyBanner();
}

float ApplovinMaxController::GetBannerAdHeightPixels() const {
    // Also -1 before the SDK has started, so callers must test for it before they use the height
    // in a layout.
    return Serves(AdFormat::Banner) ? AdMediation::Instance().BannerHeightPixels() : -1;
}

// ---------------------------------------------------------------- full-screen ads

void ApplovinMaxController::LoadInterstitial() {
    if (!Serves(AdFormat::Interstitial)) return;
    if (IsInterstitialLoaded()) return ApplovinMaxLogger::Log("interstitial already loaded");
    // Set before `Load`, so that it can't overwrite a status set by an event of that load.
    AdStatusTexts::interstitialStatus = "RequestMAXInterstitial";
    AdMediation::Instance().Load(AdFormat::Interstitial, units.interstitial);
    ApplovinMaxLogger::Log("Ads - Requested interstitial");
}

// `ShowAds` tells the caller that the ad was handed to the SDK. Any other result gives the reason
// why nothing was shown.
AdCheckResult ApplovinMaxController::ShowInterstitialAd() {
    ApplovinMaxLogger::Log("Starting ShowInterstitialAd..");
    const AdCheckResult result = CheckReady(AdFormat::Interstitial);
    if (result != AdCheckResult::ShowAds) return result;
    // The day may have changed since the session began, and the revenue report of this ad sends
    // the cached number.
    listener->reporter.RefreshCachedDaysSinceInstall();
    AdMediation::Instance().Show(AdFormat::Interstitial, units.interstitial);
    return result;
}

void ApplovinMaxController::LoadRewardedAd() {
    if (!Serves(AdFormat::Rewarded)) return;
    AdStatusTexts::rewardedStatus = "LoadRewardedAd";
    AdMediation::Instance().Load(AdFormat::Rewarded, units.rewarded);
}

AdCheckResult ApplovinMaxController::ShowRewardedAd(const PlayerStat* info) {
    const AdCheckResult result = CheckReady(AdFormat::Rewarded);
    if (result != AdCheckResult::ShowAds) return result;
    // Set only after the check, so that a refused request leaves the source alone, and before
    // `Show`, because the reports of this ad read it.
    listener->reporter.SetSource(info);
    listener->reporter.RefreshCachedDaysSinceInstall();
    AdMediation::Instance().Show(AdFormat::Rewarded, units.rewarded);
    return result;
}
