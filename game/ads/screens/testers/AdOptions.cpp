/*
 * Fills the testers' "Ads" section with values to read or change, switches that are kept as prefs,
 * and actions to run. The entries work on the same ad manager, mediation and prefs as the game, so
 * what a tester changes here affects the running game. Entries that use the ad manager carry a
 * `needs` condition.
 */
#include "game/ads/AdPrefs.h"
#include "game/ads/AdStatusTexts.h"
#include "game/ads/GameAdManager.h"
#include "game/ads/GameLinking.h"
#include "game/ads/mediation/ApplovinMaxAdEventListener.h"
#include "game/ads/mediation/ApplovinMaxLogger.h"
#include "game/core/NbGameManager.h"
#include "game/core/settings/Deployment.h"
#include "game/persistence/prefs/PrefOption.h"
#include "game/ui/popups/NativeDialog.h"
#include "game/ui/shell/StandardUIController.h"
#include "services/ads/AdMediation.h"

namespace {

// Dereferences the instance without a check, so every entry that calls this must need
// `GameAdManager::Available`.
GameAdManager& TestedAds() { return *GameAdManager::Instance(); }

void SetShowsAdLogs(bool shows) {
    AdPrefs::showLogs = shows ? 1 : 0;
    // Comes after the new value is written, so that nothing cached from the old one is kept.
    ApplovinMaxLogger::ClearCache();
}

// The mediation has its own flag, so a change to the pref must be copied over to take effect.
void ApplyVerboseAdLogging() { services::AdMediation::Instance().verboseLogging = AdPrefs::verboseLogging; }

void ShowRewardedAdForNothing() {
    // Passes no callback, so watching this ad brings the tester no reward.
    TestedAds().showLoadedRewarded(nullptr);
    engine::Log::Info("Trying to show rewarded ad...");
}

void ShowMediationDebugger() {
    const auto& mediation = services::AdMediation::Instance();
    // Before the mediation is initialized, the action does nothing.
    if (mediation.IsInitialized()) NativeDialog::OpenDialog("Ad mediation", mediation.DebugReport(), "OK");
}

/// Adds a sample app, which house ads also lead to from then on, and opens the list of apps.
void LinkSampleApp() {
    // The entry has a fixed key, so running this again replaces it instead of adding a second app.
    // It must be in place before the window opens, because the window's list is built only once,
    // when it starts.
    GameLinking::AppDict["Featured"] = {"Sample App", Deployment::Text("ads/sampleAppPage")};
    StandardUIController::Instance()->OpenWindow("ads/CrossPromotion");
}

constexpr testers::Details needsAds{.needs = &GameAdManager::Available};
constexpr testers::Details showsAnAd{.needs = &GameAdManager::Available, .closes = true};
constexpr testers::Details opensAdWindow{.needs = &StandardUIController::MainMenuActive, .closes = true};

// Values without `needs` come from prefs, settings or the mediation, and can be used without an ad
// manager. "NbAdsABC" reads 0 whenever house ads are switched off in the settings, whatever the
// experiment's value is.
const testers::Option adOptions[] = {
    {"Ads", "ShowNbAdsLogs", [] { return AdPrefs::showLogs == 1; }, &SetShowsAdLogs},
    {"Ads", "HasInterstitialFill", [] { return TestedAds().IsInterstitialLoaded(); }, needsAds},
    {"Ads", "HasRewardedFill", [] { return TestedAds().IsRewardedLoaded(); }, needsAds},
    {"Ads", "xDays", &AdPrefs::DaysSinceFirstDay, &AdPrefs::SetDaysSinceFirstDay, {.min = -36500}},
    {"Ads", "xGames", [] { return AdPrefs::winCount.Get(); }, [](int wins) { AdPrefs::winCount = wins; }},
    {"Ads", "StoreSheetOpen", &GameLinking::iOSPopupOpen},
    {"Ads", "NbAdsABC",
     [] { return NbGameManager::settings.useNbAds ? NbGameManager::GetExperimentValue("useNbAdsAB") : 0; }},
    {"Ads", "AdRevenue", &services::AdMediation::Instance().market.revenue, {.step = 0.1, .min = 0}}};

// Only verbose logging has a function that applies it at once. The labels name the switches that
// wait for the next start.
const testers::PrefOption adSwitches[] = {
    {"Ads", AdPrefs::verboseLogging.key, false, {}, &ApplyVerboseAdLogging},
    {"Ads", AdPrefs::useDummyRewardedAds.key, false, {.label = "Use Dummy Rewarded Ads (Dev Only)"}},
    {"Ads", AdPrefs::useSampleAdUnits.key, false, {.label = "Banners and interstitials (next start)"}},
    {"Ads", AdPrefs::sendAdRevenueEventToAttributionPartner.key, false, {.label = "Report revenue (next start)"}}};

// "InitAdmob" only changes the status text. It and "LoadAppOpenAd" don't go through `TestedAds`,
// so they have no condition.
const testers::Action adActions[] = {
    {"Ads", "InitAdmob", [] { AdStatusTexts::sdkStatus = "InitAdmob"; }}, // another network, which the game never uses
    {"Ads", "LogCurrentBannerInfo", [] { TestedAds().mediation.listener->reporter.LogCurrentBannerInfo(); }, needsAds},
    {"Ads", "DisableBannerAds", [] { TestedAds().HideBanner(true); }, needsAds},
    {"Ads", "EnableBannerAds", [] { TestedAds().HideBanner(false); }, needsAds},
    {"Ads", "ShowRewardedAd", &ShowRewardedAdForNothing, showsAnAd},
    {"Ads", "ShowInterstitial", [] { TestedAds().showLoadedInterstitials(); }, showsAnAd},
    {"Ads", "LoadAppOpenAd", &GameAdManager::loadAvailableAppOpenAd},
    {"Ads", "ShowAdDebugPanel", &ShowMediationDebugger, showsAnAd},
    {"Ads", "ShowAdWidgets", [] { StandardUIController::Instance()->OpenWindow("ads/Widgets"); }, opensAdWindow},
    {"Ads", "LinkSampleApp", &LinkSampleApp, opensAdWindow}};

} // namespace
