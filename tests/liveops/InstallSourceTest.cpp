#include "game/liveops/InstallSource.h"
#include "game/analytics/PlayerStat.h"
#include "game/core/NbGameManager.h"
#include "game/core/settings/RemoteConfig.h"
#include "game/persistence/prefs/NbPrefs.h"
#include "services/analytics/Analytics.h"
#include "services/attribution/Attribution.h"
#include "services/device/Device.h"
#include "tests/support/GameDriver.h"

#include <gtest/gtest.h>

using services::Attribution;

TEST(InstallSource, DetectsNetworksThatPayPlayers) {
    GameDriver game;
    services::Analytics::Instance().faults.silent = true; // this mustn't keep the other services from answering
    const struct {
        const char *network, *partners;
        bool pays;
    } cases[] = {{"Big MISTPLAY campaign", "", true},
                 {"a friend", "", false},
                 {"a friend", "one,,two,", false}, // an empty entry would match every name
                 {"network Two", "one, two", true}};
    for (const auto& each : cases) {
        NbPrefs::SetBool("INCENT_USER", false);
        NbGameManager::settings = {};
        NbGameManager::settings.listOfNetworkPartners = each.partners;
        Attribution::Instance().network = each.network;
        InstallSource::Find();
        game.PlayFrames(3);
        EXPECT_EQ(NbGameManager::IsIncentUser(), each.pays) << each.network << " / " << each.partners;
        EXPECT_EQ(NbGameManager::settings.showAdsLevel, each.pays ? 0 : 10);
    }
}

TEST(InstallSource, IsCheckedAgainWithLaterSettings) {
    GameDriver game;
    Attribution::Instance().network = "a partner";
    InstallSource::Find();
    game.PlayFrames(3);
    EXPECT_EQ(NbGameManager::settings.showAdsLevel, 10);
    NbGameManager::settings.listOfNetworkPartners = "partner";
    NbGameManager::settings.grantVip = {services::Device::InstallationId()};
    RemoteConfig::Apply();
    EXPECT_EQ(NbGameManager::settings.showAdsLevel, 0);
    EXPECT_FALSE(NbGameManager::showAds);
}

TEST(InstallSource, RemovesAdsOnlyOnListedDevices) {
    GameDriver game;
    const std::string id = services::Device::InstallationId();
    for (const auto& [listed, seesAds] : {std::pair{id + "0", true}, {id.substr(1), true}, {id, false}}) {
        NbGameManager::settings.grantVip = {"other", listed};
        InstallSource::Find();
        game.PlayFrames(3);
        EXPECT_EQ(NbGameManager::showAds, seesAds) << listed;
    }
}

TEST(InstallSource, ReportsLaunchOnce) {
    GameDriver game;
    services::Analytics::Instance().faults.delaySeconds = 1; // the attribution service answers first
    int launches = 0;
    PlayerStat::onSendPlayerStat.Subscribe(&launches, std::function<void(const PlayerStat&, const std::string&)>(
                                                          [&](const PlayerStat& stat, const std::string&) {
                                                              launches += stat.counter == "app_launch" ? 1 : 0;
                                                          }));
    for (int run = 0; run < 2; ++run) {
        InstallSource::Find();
        game.Wait(2);
    }
    EXPECT_EQ(launches, 1);
}
