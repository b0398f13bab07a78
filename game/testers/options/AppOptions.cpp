#include "game/core/BuildInfo.h"
#include "game/core/NbGameManager.h"
#include "game/core/bundles/AssetManager.h"
#include "game/core/bundles/BundleCache.h"
#include "game/core/testers/Option.h"
#include "game/core/time/DateTimeExtension.h"
#include "game/persistence/prefs/NbPrefs.h"
#include "game/shop/purchases/Purchaser.h"
#include "services/analytics/Analytics.h"

namespace AppOptions {
namespace {

std::string OnceStarted(const char* fact) { return NbGameManager::Available() ? fact : "Loading."; }

void SetAdvanceDays(int days) {
    constexpr int century = 36'500; // far enough for any test, and still a valid date
    NbGameManager::advancingDays = std::clamp(days, -century, century);
    NbPrefs::SetInt("AdvancedDays", NbGameManager::advancingDays);
}

int resetHour = 0;
std::string DescribeReset() {
    return fmt::format("{}, today's has {}passed", DateTimeExtension::GetNextResetTime(resetHour).ToText(),
                       DateTimeExtension::HasPassedResetTime(NbGameManager::GetUtcNow(), resetHour) ? "" : "not ");
}

/// Returns whether the game can try to connect to the store now.
bool MayStartPurchases() {
    return AssetManager::AssetBundlesReady() && Purchaser::Available() && !Purchaser::IsInitialized();
}

std::string cloudEventName = "testers_event";
void SendCloudEvent() { services::Analytics::Instance().LogCloudEvent(cloudEventName, {{"from", "testers"}}); }

// These values are only stored. No rule uses them.
bool overrideOrganicUser = false, isOrganicUser = false, overrideIncentUser = false, isIncentUser = false;
bool overrideUIVariant = false;
int uiVariant = 0;

const testers::Option options[] = {
    {"Info", "commitHash", [] { return OnceStarted(BuildInfo::commitHash); }},
    {"Info", "buildTime", [] { return OnceStarted(BuildInfo::buildTime); }},
    {"Overrides",
     "AdvanceDays",
     [] { return NbGameManager::advancingDays; },
     &SetAdvanceDays,
     {.sort = -1, .announced = "AdvancingDays", .needs = &NbGameManager::Available}},
    {"Overrides",
     "CurrentDate",
     [] { return NbGameManager::GetUtcNow().ToText(); },
     {.sort = -1, .needs = &NbGameManager::Available}},
    {"Overrides", "ResetHour", &resetHour, {.min = 0, .max = 23}},
    {"Overrides", "NextReset", &DescribeReset, {.sort = 1, .needs = &NbGameManager::Available}},
    {"Analytics", "CloudEventName", &cloudEventName},
    {"Organic User Overrides", "OverrideOrganicUser", &overrideOrganicUser},
    {"Organic User Overrides", "IsOrganicUser", &isOrganicUser},
    {"Incent User Overrides", "OverrideIncentUser", &overrideIncentUser},
    {"Incent User Overrides", "IsIncentUser", &isIncentUser},
    {"UI testing", "OverrideUIVariant", &overrideUIVariant},
    {"UI testing", "UIVariant", &uiVariant},
};
const testers::Action actions[] = {
    {"Analytics", "SendCloudEvent", &SendCloudEvent, {.sort = 1}},
    {"IAP", "StartPurchases", [] { Purchaser::Instance()->Initialize(); }, {.needs = &MayStartPurchases}},
    {"Bundles", "ClearBundleCache", &BundleCache::ClearCache, {.sort = 1}},
};

} // namespace
} // namespace AppOptions
