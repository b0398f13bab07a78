/*
 * Checks that the installer's package name selects the store's name and link, and that a rating
 * link from the settings replaces the default one.
 */
#include "game/links/StoreLinks.h"
#include "game/core/NbGameManager.h"
#include "services/store/Store.h"

#include <gtest/gtest.h>

TEST(StoreLinks, LeadToInstallingStore) {
    struct Case {
        const char *installer, *name, *update;
    };
    for (const Case& each : {
             // Without a known installer, Google Play is used.
             Case{"", "Google Play", "market://details?id=com.korvane.game"},
             {"com.oppo.market", "Oppo", "oppomarket://details?id=com.korvane.game"},
             {"com.apple.appstore", "Apple App Store", "itms-apps://apps.korvane.example/app/com.korvane.game/id0"},
         }) {
        services::Store::Instance().installer = each.installer;
        EXPECT_EQ(StoreLinks::GetStoreName(), each.name);
        EXPECT_EQ(StoreLinks::GetUpdateGameLink(), each.update);
    }
    // The loop leaves the Apple installer set, so this compares the two links of that store.
    EXPECT_NE(StoreLinks::GetGameRatingLink(), StoreLinks::GetUpdateGameLink());
    NbGameManager::settings.gameRatingLink = "https://korvane.example/rate";
    EXPECT_EQ(StoreLinks::GetGameRatingLink(), "https://korvane.example/rate");
}
