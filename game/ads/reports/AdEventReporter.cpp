/*
 * Turns ad events into analytics and attribution reports, and keeps running totals of what the ads
 * earned. `BeginSession` prepares the session number, day count and device id that later reports
 * send. Each paid ad adds to the stored totals, which `SendEarnings` compares with its limits at
 * the start of a session. `source` describes the placement behind an ad. It has to be set before
 * the ad is shown, and is cleared by the event that uses it up, so that it isn't credited to a
 * later ad.
 */
#include "game/ads/reports/AdEventReporter.h"

#include "engine/core/Text.h"
#include "game/ads/AdPrefs.h"
#include "game/ads/mediation/ApplovinMaxLogger.h"
#include "game/analytics/EventNames.h"
#include "game/analytics/PlayerStat.h"
#include "game/core/NbGameManager.h"
#include "services/analytics/Analytics.h"
#include "services/attribution/Attribution.h"
#include "services/crashes/CrashReports.h"
#include "services/device/Device.h"

using services::AdFormat;
using services::AdInfo;
using services::EventLog;

namespace {

// In US dollars.
constexpr Pref<float> unreportedAdRevenue{"applovinTotalAdRevenue"};
// Only ever grows here, while `unreportedAdRevenue` returns to 0 after each "Start Trial" event.
constexpr Pref<float> lifetimeAdRevenue{"applovinTotalLTV"};
constexpr Pref<float> bannerRevenue{"applovinMaxBannerRevenue"};

// The count and the revenue of the same banners, so both must be reset together.
constexpr Pref<int> bannerImpressions{"applovinMaxBannerImpressions"};
constexpr int bannersPerSummary = 10;
constexpr int lifetimeMilestonesInCents[] = {25, 50, 100, 150, 200, 300};
constexpr const char* adRevenueSource = "applovin_max_sdk";

// Six decimals, because one ad may earn far less than a cent: 0.0012 becomes "0.001200".
std::string Dollars(double revenue) { return fmt::format("{:.6f}", revenue); }

/// Splits an id, because it may be too long for a single value of a report.
std::pair<std::string, std::string> SplitIdInHalf(const std::string& id) {
    // With an odd length the second half gets the extra character: "abcde" becomes "ab" and "cde".
    // An empty id gives two empty halves.
    return {id.substr(0, id.size() / 2), id.substr(id.size() / 2)};
}

/// A report that fails is dropped. The next ones are still sent.
void TryToReport(const char* name, const std::function<void()>& send) {
    try {
        // This permission also covers the attribution reports, because they are sent through this
        // function too.
        if (services::Analytics::Instance().IsAllowed()) send();
    } catch (const std::exception& error) {
        engine::Log::Warning("Exception in {} : {}", name, error.what());
    }
}

} // namespace

void AdEventReporter::BeginSession() {
    cachedSessionNumber = NbPrefs::Increment<std::int32_t>("ad_session_number");
    RefreshCachedDaysSinceInstall();
    // The answer may come after this reporter is gone, so the callback holds an `engine::Ref` and
    // tests it. Until then the id is empty, and views are reported with empty halves.
    services::Attribution::Instance().GetDeviceId(
        [self = engine::Ref<AdEventReporter>(this)](const services::Answer<std::string>& id) {
            if (self) self->cachedAdjustAdid = id.value.value_or("");
        });
    if (AdPrefs::sendAdRevenueEventToAttributionPartner) SendEarnings();
}

void AdEventReporter::SendEarnings() {
    // Sends the whole sum as one event, not just the part above the threshold. With a threshold of
    // 0.5 and 0.62 collected, the price is 0.62 and collecting restarts at 0.
    if (unreportedAdRevenue > NbGameManager::settings.adRevenueEventThreshold) {
        PlayerStat stat;
        stat.price = unreportedAdRevenue;
        stat.currency = "USD";
        stat.SendEvent("Start Trial");
        unreportedAdRevenue = 0;
    }
    // One call may pass several milestones. A total of 0.60 sends "ltv_25" and "ltv_50", and skips
    // 100 because 0.60 is below 1.00. The key, such as "25ltvsent", keeps a milestone from being
    // sent again in later sessions.
    for (const int cents : lifetimeMilestonesInCents) {
        const std::string sentKey = fmt::format("{}ltvsent", cents);
        if (lifetimeAdRevenue <= static_cast<float>(cents) / 100 || NbPrefs::GetInt(sentKey) != 0) continue;
        PlayerStat().SendEvent(fmt::format("ltv_{}", cents));
        NbPrefs::SetInt(sentKey, 1);
    }
}

void AdEventReporter::SetSource(const PlayerStat* info) {
    // Copies the fields, so `info` needn't outlive the call.
    source = info != nullptr ? Source{info->gameMode, info->gameMode2, info->counter, info->price} : Source();
}

void AdEventReporter::RefreshCachedDaysSinceInstall() { cachedDaysSinceInstall = AdPrefs::DaysSinceFirstDay(); }

void AdEventReporter::RewardedDisplayed(const AdInfo& ad) {
    PlayerStat stat;
    stat.counter = "rewarded_ad_status";
    stat.type = "rewarded";
    stat.type2 = ad.networkName;
    stat.gameMode = source.gameMode;
    stat.gameMode2 = source.gameMode2;
    stat.endState = "filled";
    stat.price = source.price;
    stat.SendEvent(StatConsts::addToCart);
    // Cleared only after its fields were copied into the event.
    source = {};
}

void AdEventReporter::Clicked(const AdInfo& ad) {
    // Each banner click is reported, and the flag keeps `CheckForSuspiciousBannerRedirect` quiet
    // until the next banner loads. For other formats, `insert` fails on a unit seen before, so a
    // unit's click is reported once in the life of this reporter.
    if (ad.format == AdFormat::Banner) bannerWasClicked = true;
    else if (!clickedInterstitials.insert(ad.unitId).second) return;
    PlayerStat stat;
    stat.counter = ad.networkName;
    stat.type = engine::text::Lower(engine::NameOf(ad.format));
    stat.endState = Dollars(ad.revenue);
    stat.adType = ad.unitId;
    stat.SendEvent(StatConsts::adClick);
}

// ---------------------------------------------------------------- revenue

void AdEventReporter::OnAdRevenuePaidEvent(const AdInfo& ad, int level) {
    ApplovinMaxLogger::Log(fmt::format("OnAdRevenuePaidEvent : {}", ad.FormatName()));
    // Banners are left out because `BannerLoaded` reports their views in summaries. This must run
    // before `source` is cleared, because the view reads it.
    if (ad.format != AdFormat::Banner) SendAdView(ad);
    // For rewarded ads, `RewardedDisplayed` clears the source instead.
    if (ad.format == AdFormat::Interstitial) source = {};
    SendAdRevenue(ad, level);
    // The totals are added up outside `TryToReport`, so they grow even if reports are not allowed
    // or fail.
    unreportedAdRevenue = unreportedAdRevenue + static_cast<float>(ad.revenue);
    lifetimeAdRevenue = lifetimeAdRevenue + static_cast<float>(ad.revenue);
}

// Fits full-screen ads only, because any format but interstitial is labelled "rewarded". Several
// keys carry other data than they say: "end_state" holds the revenue, "kingdom" the network and
// "boss_info" the DSP. `SendBannerSummary` fills its fields the same way, so keep the two in step.
EventLog::Values AdEventReporter::ViewValues(const AdInfo& ad) const {
    const auto [creative1, creative2] = SplitIdInHalf(ad.creativeId);
    // The price goes through text because widening a float directly shows its rounding: 59.9f
    // would become 59.9000015 instead of 59.9.
    return {{"ad_type", ad.format == AdFormat::Interstitial ? "interstitial" : "rewarded"},
            {"game_mode", source.gameMode},
            {"game_mode_2", source.gameMode2},
            {"counter", source.counter},
            {"price", engine::text::ParseDouble(fmt::format("{}", source.price))},
            {"end_state", Dollars(ad.revenue)},
            {"type", creative1},
            {"type_2", creative2},
            {"kingdom", ad.networkName},
            {"boss_info", ad.dspName},
            {"ad_action", ad.networkPlacement},
            {"rconfig3", NbGameManager::Rconfig()},
            {"language", NbGameManager::AppLanguage()},
            {"app_version", NbGameManager::AppVersion},
            {"game_id", NbGameManager::AppIdentifier}};
}

void AdEventReporter::SendAdView(const AdInfo& ad) const {
    const EventLog::Values values = ViewValues(ad);
    TryToReport("SendAdViewEventToFirebase", [&] {
        const auto [device1, device2] = SplitIdInHalf(cachedAdjustAdid);
        EventLog::Values withDevice = {{"adjust_local_device_id_1", device1}, {"adjust_local_device_id_2", device2}};
        // Only the cloud event gets the two halves of the device id. The attribution event below
        // sends `values` as they are.
        withDevice.insert(withDevice.end(), values.begin(), values.end());
        services::Analytics::Instance().LogCloudEvent("view_item_list", withDevice);
    });
    TryToReport("SendAdViewEventToAdjust", [&] {
        services::Attribution::Instance().TrackEvent(EventNames::AttributionToken(StatConsts::adView), values);
    });
}

// Uses two separate attempts, so that a failure in the first doesn't stop the second.
void AdEventReporter::SendAdRevenue(const AdInfo& ad, int level) const {
    TryToReport("SendAdRevenueEventToAdjust", [&] {
        services::Attribution::Instance().TrackAdRevenue(adRevenueSource, {{"revenue", ad.revenue},
                                                                           {"currency", "USD"},
                                                                           {"network", ad.networkName},
                                                                           {"unit", ad.unitId},
                                                                           {"placement", ad.placement}});
    });
    TryToReport("SendAdRevenueEventToFirebase", [&] {
        services::Analytics::Instance().LogCloudEvent("ad_impression", {{"ad_platform", adRevenueSource},
                                                                        {"ad_source", ad.networkName},
                                                                        {"ad_unit_name", ad.unitId},
                                                                        {"ad_format", ad.FormatName()},
                                                                        {"value", ad.revenue},
                                                                        {"currency", "USD"},
                                                                        {"ad_placement", ad.placement},
                                                                        {"game_id", NbGameManager::AppIdentifier},
                                                                        {"level_number", level},
                                                                        {"days_since_install", cachedDaysSinceInstall},
                                                                        {"session_number", cachedSessionNumber}});
    });
}

// ---------------------------------------------------------------- banners

void AdEventReporter::BannerLoaded(const AdInfo& ad) {
    lastBannerAdInfo = ad;
    lastBannerLoadTime = engine::Time::Real();
    // A click on the previous banner says nothing about the new one.
    bannerWasClicked = false;

    // Works on local sums and writes each pref once. The ninth banner stores 9. The tenth makes
    // 10, which sends the summary and stores 0 for both.
    const int count = bannerImpressions + 1;
    const float revenue = bannerRevenue + static_cast<float>(ad.revenue);
    const bool isSummaryDue = count >= bannersPerSummary;
    if (isSummaryDue) SendBannerSummary(ad, revenue);
    bannerImpressions = isSummaryDue ? 0 : count;
    bannerRevenue = isSummaryDue ? 0 : revenue;
}

// The revenue covers all banners since the last summary, but the creative, network and placement
// are those of the latest banner only.
void AdEventReporter::SendBannerSummary(const AdInfo& ad, float revenue) {
    PlayerStat stat;
    stat.adType = "banner";
    stat.endState = Dollars(revenue);
    stat.gameMode = source.gameMode;
    stat.gameMode2 = source.gameMode2;
    stat.counter = source.counter;
    stat.price = source.price;
    std::tie(stat.type, stat.type2) = SplitIdInHalf(ad.creativeId);
    stat.kingdom = ad.networkName;
    stat.bossInfo = ad.dspName;
    stat.adAction = ad.networkPlacement;
    stat.SendEvent(StatConsts::adView);
    source = {};
}

void AdEventReporter::CheckForSuspiciousBannerRedirect() const {
    // The limit is exclusive: leaving 1.5 seconds after the load counts, leaving after exactly 2
    // doesn't.
    if (NbGameManager::settings.logSuspiciousBanner && lastBannerAdInfo && !bannerWasClicked &&
        engine::Time::Real() - lastBannerLoadTime < SUSPICIOUS_REDIRECT_WINDOW)
        LogCurrentBannerInfo();
}

void AdEventReporter::LogCurrentBannerInfo() const {
    if (!lastBannerAdInfo) return engine::Log::Warning("[BANNER DEBUG] No banner has been loaded yet.");
    const AdInfo& ad = *lastBannerAdInfo;
    // Takes the unit as a parameter because ad units must stay out of the log. The log gets
    // "(banner)", and only the crash report gets the real unit.
    const auto text = [&](const std::string& unit) {
        return fmt::format("[SUSPICIOUS BANNER] Auto-redirect detected!\nUser ID: {}\nNetwork: {}\nCreative ID: {}\n"
                           "DSP: {}\nPlacement: {}\nAd Unit: {}\nTime since load: {:.2f}s",
                           services::Device::InstallationId(), ad.networkName, ad.creativeId, ad.dspName,
                           ad.networkPlacement, unit, engine::Time::Real() - lastBannerLoadTime);
    };
    ApplovinMaxLogger::Log(text("(banner)"));
    TryToReport("LogSuspiciousBanner", [&] { services::CrashReports::Instance().Report(text(ad.unitId)); });
}
