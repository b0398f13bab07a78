#include "game/core/NbGameManager.h"
#include "game/core/settings/Deployment.h"
#include "game/liveops/notifications/PushGrants.h"
#include "game/persistence/prefs/NbPrefs.h"
#include "tests/support/GameDriver.h"

#include <gtest/gtest.h>

TEST(PushGrants, ComeFromTheBackendAloneAndAddUp) {
    GameDriver game;
    const std::string backend = Deployment::Text("push/backendChannel");
    PushGrants::Take({.from = "a stranger", .data = {{"coins", "5000"}, {"noads", "true"}}});
    EXPECT_EQ(NbPrefs::GetInt(PushGrants::coinsKey), 0);
    EXPECT_TRUE(NbGameManager::showAds);

    PushGrants::Take({.from = backend, .data = {{"coins", "50"}, {"gems", "many"}, {"cardID", "0"}}});
    PushGrants::Take({.from = backend, .data = {{"coins", "25"}, {"gems", "-3"}, {"noads", "TRUE"}}});
    EXPECT_EQ(NbPrefs::GetInt(PushGrants::coinsKey), 75);
    EXPECT_EQ(NbPrefs::GetInt(PushGrants::gemsKey), 0);
    EXPECT_EQ(NbPrefs::GetInt(PushGrants::cardKey, -1), -1);
    EXPECT_TRUE(NbGameManager::showAds);

    PushGrants::Take({.from = backend, .data = {{"coins", "99999999999"}}});
    PushGrants::Take({.from = backend, .data = {{"coins", "99999999999"}}});
    EXPECT_EQ(NbPrefs::GetInt(PushGrants::coinsKey), std::numeric_limits<std::int32_t>::max());
}
