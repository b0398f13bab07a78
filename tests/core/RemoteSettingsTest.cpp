/*
 * Publishes settings as a JSON file, fetches them and checks what arrives in
 * NbGameManager::settings, GetExperimentValue and the event log. Fetch clears the settings first,
 * so a value found afterwards comes from the published text, from what an earlier fetch stored, or
 * from the defaults. The experiment tests also set IsFirstSession, which decides who gets a
 * variant, and IsOfflineMode. Deployment's fixed texts are checked last, without a running game.
 */
#include "engine/core/Json.h"
#include "engine/platform/Files.h"
#include "engine/platform/Folders.h"
#include "engine/platform/Prefs.h"
#include "game/core/NbGameManager.h"
#include "game/core/settings/Deployment.h"
#include "game/core/settings/Experiments.h"
#include "game/core/settings/RemoteConfig.h"
#include "services/eventlog/EventLog.h"
#include "services/settings/RemoteValues.h"
#include "tests/support/GameDriver.h"

#include <gtest/gtest.h>

namespace {

class Fetcher : public engine::Component {};

/// Publishes these settings, and fetches and applies them as the start does.
void Fetch(GameDriver& game, const std::string& published) {
    engine::WriteFile(engine::Folders::Data() / "published-settings.json", published);
    NbGameManager::settings = {};
    const auto fetching =
        engine::SceneObject::Create("Fetcher")->AddComponent<Fetcher>()->StartRoutine(RemoteConfig::Fetch());
    // The routine needs the game to run on, so the test waits here until it ends, for 60 seconds
    // at most.
    game.WaitUntil([&] { return !fetching.IsRunning(); }, 60);
}

} // namespace

TEST(RemoteSettings, SkipInvalidValues) {
    GameDriver game;
    Fetch(game,
          R"({"showAdsLevel": 7, "CameraShake": "0", "BoostLimit": "many", "waveAccel": 0.5, "MinimumSpace": "12x",
                    "RemotePopup": {"isActive": true, "title": "Hello"}, "EventSendProbabilityJson": "{\"View\": 0.25}",
                    "ANRDetectorConfig": "{\"anrThresholdMs\": 9000}", "nobody knows": 1, "PingCooldown": 0})");
    const RemoteSettings& settings = NbGameManager::settings;
    EXPECT_EQ(NbGameManager::remoteConfigStatus, RemoteConfigStatus::Success);
    EXPECT_EQ(settings.showAdsLevel, 7);
    // Not published itself: the banner level follows showAdsLevel.
    EXPECT_EQ(settings.showAdsLevelBanners, 7);
    EXPECT_EQ(settings.cameraShake, 0);
    EXPECT_EQ(settings.pingCooldown, 1);
    // "many" is no number, and "12x" further down isn't cut to 12, so both settings keep what they
    // had, while the text "0" is taken as a number.
    EXPECT_EQ(settings.boostLimit, 2);
    EXPECT_EQ(settings.waveAccel, 0.5f);
    EXPECT_EQ(settings.minimumSpace, RemoteSettings().minimumSpace);
    EXPECT_EQ(settings.remotePopup.title, "Hello");
    EXPECT_EQ(settings.eventSendProbability, (std::map<std::string, float>{{"View", 0.25f}}));
    EXPECT_EQ(settings.anrDetectorConfig.anrThresholdMs, 9000);
    // Missing from the published text, so it keeps its default though its neighbour was replaced.
    EXPECT_EQ(settings.anrDetectorConfig.anrCountUntilAdBlock, 2);
}

TEST(RemoteSettings, PlayersFileOverridesSingleKeys) {
    GameDriver game;
    Fetch(game, R"({"showChestFullPopup": 0})");
    EXPECT_EQ(NbGameManager::GetExperimentValue("showChestFullPopup"), 0);
    EXPECT_EQ(NbGameManager::GetExperimentValue("showHeartLimitReachPopup"), 1);
}

TEST(RemoteSettings, AcceptEmptyStrings) {
    GameDriver game;
    Fetch(game, R"({"RemotePopup": "", "ANRDetectorConfig": "", "EventSendProbabilityJson": "", "experimentMapping": "",
                    "excludedAdjustEventsJson": ""})");
    // The defaults expected below would also be there after a reported error, so only the log
    // shows that nothing was reported.
    for (const services::EventLog::Entry& entry : services::EventLog::Entries())
        EXPECT_NE(entry.name, "/api/alert") << entry.values.at("body");
    EXPECT_EQ(NbGameManager::settings.anrDetectorConfig.anrThresholdMs, 3500);
    EXPECT_TRUE(NbGameManager::settings.eventSendProbability.empty());
}

TEST(RemoteSettings, FallBackToLastValidOnes) {
    GameDriver game;
    Fetch(game, "no JSON");
    EXPECT_EQ(NbGameManager::remoteConfigStatus, RemoteConfigStatus::Failed);
    Fetch(game, R"({"DailyChestUnlocks": 9})");
    // Fetch clears the settings in memory, so the 9 has to come from the stored copy of the last
    // valid text.
    Fetch(game, "no JSON again");
    EXPECT_EQ(NbGameManager::remoteConfigStatus, RemoteConfigStatus::Success);
    EXPECT_EQ(NbGameManager::settings.dailyChestUnlocks, 9);
}

TEST(Experiments, GiveEachPlayerTheirVariant) {
    GameDriver game;
    EXPECT_EQ(Experiments::Summary().substr(0, 12), "_A_0_B_0_C_0");
    constexpr const char* published = R"({"playerStyle": 2, "shopTest": 3, "broken": "x", "experimentMapping": [
        {"experiment": "B", "stringname": "playerStyle"}, {"experiment": "C", "stringname": "shopTest", "onlyNewUsers": true},
        {"experiment": "D", "stringname": "broken"}]})";
    NbGameManager::IsFirstSession = false;
    Fetch(game, published);
    EXPECT_EQ(NbGameManager::GetExperimentValue("PLAYERstyle"), 2);
    EXPECT_EQ(NbGameManager::GetExperimentValue("shopTest"), 0); // for new players only
    EXPECT_EQ(Experiments::GetOverride("shopTest"), Experiments::excluded);
    EXPECT_EQ(NbGameManager::GetExperimentValue("broken"), 0);
    EXPECT_EQ(NbGameManager::GetExperimentValue("unknown"), 0);

    NbGameManager::IsOfflineMode = true;
    EXPECT_EQ(NbGameManager::GetExperimentValue("playerStyle"), 2);
    EXPECT_EQ(NbGameManager::GetExperimentValue("neverSeen"), 0);
}

TEST(Experiments, KeepVariantOfNewPlayer) {
    GameDriver game;
    const auto published = [](int variant) {
        // Doubled braces are literal ones to fmt; only the single pair takes the variant.
        return fmt::format(
            R"({{"shopTest": {}, "experimentMapping": [{{"experiment": "C", "stringname": "shopTest", "onlyNewUsers": true}}]}})",
            variant);
    };
    Fetch(game, published(3));
    NbGameManager::IsFirstSession = false;
    // The player is no longer new and can't get variant 1, but keeps the 3 handed out in the first
    // session.
    Fetch(game, published(1));
    EXPECT_EQ(NbGameManager::GetExperimentValue("shopTest"), 3);
}

TEST(Deployment, HasTokenForEachCountedEvent) {
    for (const char* name : {"View", "Level Complete", "Purchase", "ltv_300", "Arena_3_Complete", "delayed_startup"})
        EXPECT_EQ(Deployment::Text(std::string("attribution/eventTokens/") + name).size(), 6u) << name;
    // Neither the beginning of a longer name such as ltv_300 nor a whole group counts as a
    // setting; both give an empty text, like an unknown path.
    EXPECT_EQ(Deployment::Text("attribution/eventTokens/ltv"), "");
    EXPECT_EQ(Deployment::Text("attribution"), "");
    EXPECT_EQ(Deployment::Text("no/such/setting"), "");
}
