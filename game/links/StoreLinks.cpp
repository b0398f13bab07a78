/*
 * Finds the store that installed the game, and makes links to the game's pages there. OwnStore
 * looks up the installer in the table, OwnPage builds the address from that entry, and Link lets a
 * configured address replace it. Links for ratings and updates take the same path with different
 * settings, but only ratings can have an address from live operations.
 */
#include "game/links/StoreLinks.h"

#include "game/core/NbGameManager.h"
#include "game/core/settings/Deployment.h"
#include "services/store/Store.h"

#include <algorithm>

namespace {

struct KnownStore {
    const char* installer;
    const char* name;
    const char* link; ///< Followed by the application's identifier. Null if the store uses a number instead.
};
// The first entry also stands in for an unknown installer, so it must stay first.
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
    {"com.apple.appstore", "Apple App Store", nullptr},
};

const KnownStore& OwnStore() {
    const std::string& installer = services::Store::Instance().installer;
    const auto found = std::find_if(std::begin(stores), std::end(stores),
                                    [&](const KnownStore& each) { return installer == each.installer; });
    return found != std::end(stores) ? *found : stores[0];
}

std::string OwnPage(bool forRating) {
    // The purpose makes no difference here: a store with a link prefix has the same page for
    // ratings and updates.
    if (const char* link = OwnStore().link) return link + NbGameManager::AppIdentifier;
    const std::string host = "itms-apps://" + Deployment::Text("store/appleHost");
    const std::string number = Deployment::Text("links/storeId");
    // The page for reviews needs only the number. The other address also contains the
    // application's identifier, and with the number 123 it ends in "/id123".
    return forRating ? host + "/WebObjects/MZStore.woa/wa/viewContentsUserReviews?id=" + number
                     : fmt::format("{}/app/{}/id{}", host, NbGameManager::AppIdentifier, number);
}

/// An address from live operations or the deployment takes precedence over the store's own.
std::string Link(const std::string& published, const char* setting, bool forRating) {
    // The order is the published address, then the deployment's setting, then the store's own
    // page. An empty text at one step leads to the next.
    if (!published.empty()) return published;
    const std::string fixed = Deployment::Text(setting);
    return fixed.empty() ? OwnPage(forRating) : fixed;
}

} // namespace

std::string StoreLinks::GetStoreName() { return OwnStore().name; }
std::string StoreLinks::GetGameRatingLink() {
    return Link(NbGameManager::settings.gameRatingLink, "store/ratingLink", true);
}
// The empty first argument means that there is no published address, so the deployment's setting
// is tried first.
std::string StoreLinks::GetUpdateGameLink() { return Link({}, "store/updateLink", false); }

bool StoreLinks::HasRatingPage() {
    // Tests the two sources directly, because GetGameRatingLink falls back to the store's own page
    // and its result wouldn't tell whether either was set.
    return !NbGameManager::settings.gameRatingLink.empty() || !Deployment::Text("store/ratingLink").empty();
}
