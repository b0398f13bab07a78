/*
 * Finds out which store installed the game and gives that store's display name and the addresses
 * for rating and updating the game. OwnStore matches the installer that the store service reports
 * against a fixed table, and Link picks one address from up to three sources. Nothing is cached
 * here, so the functions look at the settings again on each call.
 */
#include "game/app/links/StoreLinks.h"

#include "game/core/NbGameManager.h"
#include "game/core/settings/Deployment.h"
#include "services/store/Store.h"

#include <algorithm>

namespace {

struct KnownStore {
    const char* installer;
    const char* name;
    const char* link; ///< The application's identifier follows.
};
constexpr KnownStore stores[] = {
    {"com.android.vending", "Google Play", "market://details?id="},
    {"com.amazon.venezia", "Amazon Appstore", "amzn://apps/android?p="},
    {"com.sec.android.app.samsungapps", "Samsung Galaxy Apps", "samsungapps://ProductDetail/"},
    {"com.huawei.appmarket", "Huawei", "appmarket://details?id="},
    {"com.xiaomi.market", "Xiaomi", "miui://details?id="},
    {"com.oppo.market", "Oppo", "oppomarket://details?id="},
    {"com.lenovo.leos.appstore", "Lenovo", "lenovoappstore://details?id="},
    {"com.asus.appmarket", "Asus", "asusappstore://details?id="},
    {"com.nvidia.nvgamestore", "Nvidia", "nvidiashield://details?id="},
    {"com.microsoft.windowsstore", "Windows Store", "ms-windows-store://pdp/?ProductId="},
    {"com.zing.zalo", "Zalo", "zalo://store/apps/details?id="},
};

// Falls back to the first entry, Google Play, if the installer is empty or unknown, so that entry
// must stay first. The reference points into the constant table and stays valid.
const KnownStore& OwnStore() {
    const std::string& installer = services::Store::Instance().installer;
    const auto found = std::find_if(std::begin(stores), std::end(stores),
                                    [&](const KnownStore& each) { return installer == each.installer; });
    return found != std::end(stores) ? *found : stores[0];
}

/// An address that live operations or the deployment give counts before the store's own.
std::string Link(const std::string& published, const char* setting) {
    if (!published.empty()) return published;
    const std::string fixed = Deployment::Text(setting);
    return fixed.empty() ? OwnStore().link + NbGameManager::AppIdentifier : fixed;
}

} // namespace

std::string StoreLinks::GetStoreName() { return OwnStore().name; }
std::string StoreLinks::GetGameRatingLink() { return Link(NbGameManager::settings.gameRatingLink, "store/ratingLink"); }
// Passes an empty published address, so only the deployment's setting can replace the store's own
// page.
std::string StoreLinks::GetUpdateGameLink() { return Link({}, "store/updateLink"); }

// The store's own page doesn't count here: without either address this returns false, although
// GetGameRatingLink still returns a link.
bool StoreLinks::HasRatingPage() {
    return !NbGameManager::settings.gameRatingLink.empty() || !Deployment::Text("store/ratingLink").empty();
}
