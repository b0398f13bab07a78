#include "game/core/BuildInfo.h"
#include "game/core/NbGameManager.h"
#include "game/core/bundles/BundleCache.h"
#include "game/core/testers/Option.h"
#include "game/persistence/prefs/NbPrefs.h"

namespace AppOptions {
namespace {

std::string OnceStarted(const char* fact) { return NbGameManager::Available() ? fact : "Loading."; }

void SetAdvanceDays(int days) {
    constexpr int century = 36'500; // far enough for any test, and still a date
    NbGameManager::advancingDays = std::clamp(days, -century, century);
    NbPrefs::SetInt("AdvancedDays", NbGameManager::advancingDays);
}

// Only kept: no rule asks for them.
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
    {"Organic User Overrides", "OverrideOrganicUser", &overrideOrganicUser},
    {"Organic User Overrides", "IsOrganicUser", &isOrganicUser},
    {"Incent User Overrides", "OverrideIncentUser", &overrideIncentUser},
    {"Incent User Overrides", "IsIncentUser", &isIncentUser},
    {"UI testing", "OverrideUIVariant", &overrideUIVariant},
    {"UI testing", "UIVariant", &uiVariant},
};
const testers::Action clearCacheAction{"Saves", "ClearBundleCache", &BundleCache::ClearCache};

} // namespace
} // namespace AppOptions
