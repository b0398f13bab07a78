/*
 * Runs the game through startup and checks the reports, alerts and stored values that result. Most
 * checks read the shared event log through ReportsSentTo, after a few frames or seconds that let
 * queued reports out. Some tests first write published settings or swap the save backend, because
 * the game must meet those conditions while it runs. One test plays three runs on the same saved
 * data, each depending on what the one before left behind.
 */
#include "engine/core/Text.h"
#include "engine/platform/Files.h"
#include "engine/platform/Folders.h"
#include "engine/platform/Prefs.h"
#include "game/analytics/AppReports.h"
#include "game/analytics/EventNames.h"
#include "game/analytics/PlayerStat.h"
#include "game/core/NbGameManager.h"
#include "game/core/diagnostics/FirebaseLog.h"
#include "game/core/diagnostics/SessionInfo.h"
#include "game/core/testers/SROptions.h"
#include "game/multiplayer/screens/MatchStart.h"
#include "game/persistence/PendingSaves.h"
#include "game/persistence/files/Crypto.h"
#include "game/persistence/prefs/NbPrefs.h"
#include "game/persistence/saves/LocalBackend.h"
#include "game/persistence/saves/SaveFileManager.h"
#include "services/eventlog/EventLog.h"
#include "tests/persistence/SavedGame.h"

#include <gtest/gtest.h>
#include <thread>

namespace {

using SentReports = std::vector<std::map<std::string, std::string>>;

// An empty channel matches all channels. The values are copied in log order, so a result doesn't
// change when more events are logged.
SentReports ReportsSentTo(const std::string& channel, const std::string& name) {
    SentReports reports;
    for (const auto& entry : services::EventLog::Entries())
        if ((channel.empty() || entry.channel == channel) && entry.name == name) reports.push_back(entry.values);
    return reports;
}

// Stores nothing and reports each save as failed. The reason is static so that a test can change
// it after handing the backend over.
struct FailingBackend : LocalBackend {
    inline static std::string why;
    void Save() override { OnSaveFail(SaveFailureReason::WriteErr, why); }
};

} // namespace

TEST(StartupReports, EachChannelHasItsEncoding) {
    GameDriver game;
    game.StartGame();
    game.Wait(1);
    NbPrefs::SetInt("HS", 7);
    PlayerStat stat(false);
    stat.type = "probe";
    stat.currentLevel = 3;
    stat.AddParameter("extra", "1");
    stat.SendEvent("Cheating");
    Report::BatteryDrained(15, 1, 50);
    game.PlayFrames(5);

    // at(0) throws if nothing was sent, which fails the test instead of reading past the end. The
    // same event carries 25 values here, 26 for attribution and 6 for engine analytics.
    const auto cloud = ReportsSentTo("cloud analytics", EventNames::ForCloud("Cheating")).at(0);
    EXPECT_EQ(cloud.size(), 25u);
    EXPECT_EQ(cloud.at("highestLevel"), "7");
    EXPECT_TRUE(cloud.at("rconfig3").starts_with("_A_1"));
    EXPECT_EQ(ReportsSentTo("attribution", "7dz7po").at(0).size(), 26u);
    const auto own = ReportsSentTo("engine analytics", "Cheating").at(0);
    EXPECT_EQ(own.at("currentLevel"), "3");
    EXPECT_EQ(own.size(), 6u) << "four numbers, the type and the player";
    EXPECT_EQ(ReportsSentTo("engine analytics", "Tutorial Complete").back().at("game_mode"), "60");
    EXPECT_GT(PlayerStat().grantBalance, 0);
}

TEST(StartupReports, IncludeProblemsOfPreviousRun) {
    SavedGame game;
    game.PlayFromFirstFrame([](GameDriver& first) {
        engine::WriteFile(engine::Folders::Data() / "published-settings.json",
                          R"({"UMPDebugModeDeviceIdentifiers": ["mine"]})");
        first.StartGame();
        NbPrefs::SetString("lastInventoryReport", "Level decreased");
        engine::Prefs::SetInt("ANRLastSession", 2);
        // A list in the published settings is kept in the preferences as its JSON text.
        EXPECT_EQ(engine::Prefs::GetText("UMPDebugModeDeviceIdentifiers"), R"(["mine"])");
    });
    game.PlayFromFirstFrame([](GameDriver& second) {
        second.LoadScene("Splash");
        // Quitting at this stage, before startup has ended, is what the third run must report as
        // startup_quit.
        second.WaitUntil([] { return NbGameManager::currentStage >= LoadingStage::AssetBundleInit; });
        second.Quit();
    });
    game.PlayFromFirstFrame([](GameDriver& third) {
        third.StartGame();
        third.PlayFrames(5);
        EXPECT_EQ(ReportsSentTo("cloud analytics", "startup_quit").size(), 1u);
        // The facts are encoded as Base64, so they must be decoded before the text from the first
        // run can be found.
        EXPECT_NE(Crypto::FromBase64(SessionInfo::GetEncoded()).find("Level decreased"), std::string::npos);
        const auto login = ReportsSentTo("cloud analytics", "login").at(0);
        EXPECT_EQ(login.at("type_2"), "IPv6:True,IPv4:True__0_2");
        EXPECT_EQ(engine::Prefs::GetInt("ANRLastSession"), 0);
    });
}

TEST(StartupReports, PublishedSettingsRaiseNoAlert) {
    GameDriver game;
    // These values don't have the plain form of their settings: 1.5 is cut to 1, and the names are
    // a list in single quotes inside a string. They must be accepted without an alert.
    engine::WriteFile(engine::Folders::Data() / "published-settings.json",
                      R"({"DragDamageMode": 1.5, "AITakeOverRecording": 2, "leaderboardBotNames": "['Ada','Bo','Cy']",
                          "experimentMapping": [{"experiment": "A", "stringname": "CreepSkinABC"}]})");
    game.StartGame();
    game.PlayFrames(3);
    EXPECT_EQ(ReportsSentTo("", "/api/alert"), SentReports());
    EXPECT_EQ(NbGameManager::settings.dragDamageMode, 1);
    EXPECT_EQ(NbGameManager::settings.leaderboardBotNames, (std::vector<std::string>{"Ada", "Bo", "Cy"}));
    EXPECT_EQ(NbGameManager::GetExperimentValue("CreepSkinABC"), 10) << "the setting's default";
}

TEST(StartupReports, FailingSavesRaiseOneAlert) {
    GameDriver game({.frameSeconds = 0.2});
    game.StartGame();
    game.TolerateErrors();
    // Writes that are still pending are finished with the working backend, before the failing one
    // replaces it.
    PendingSaves::Finish();
    // The text is taken from the system's own error for a full disk, since the reason is passed on
    // only as text.
    FailingBackend::why = std::system_error(ENOSPC, std::generic_category()).what();
    SaveFileManager::UseBackend(std::make_unique<FailingBackend>());
    game.PlayFrames(2);
    SaveFileManager::Set("step", 1, "Quests");
    game.Wait(12);
    // A full disk raises no alert, even after 12 s of failing saves. With another reason, the next
    // 17 s must bring exactly one.
    EXPECT_EQ(ReportsSentTo("", "/api/alert"), SentReports());
    FailingBackend::why = "the disk has gone";
    game.Wait(17);
    const SentReports alerts = ReportsSentTo("", "/api/alert");
    ASSERT_EQ(alerts.size(), 1u);
    EXPECT_NE(alerts[0].at("body").find("failed to SAVE just now, reason: WriteErr"), std::string::npos);

    // Replacing the backend is enough to cause a load, so the test asks for none itself.
    struct Unreadable : LocalBackend {
        void Load() override { OnLoadFail(LoadFailureReason::ReadErr, "no disk"); }
    };
    SaveFileManager::UseBackend(std::make_unique<Unreadable>());
    game.Wait(2);
    EXPECT_NE(ReportsSentTo("", "/api/alert").back().at("body").find("failed to LOAD just now"), std::string::npos);
}

TEST(StartupReports, CoverActivationLogsAndProgress) {
    GameDriver game;
    game.StartGame();
    EXPECT_EQ(ReportsSentTo("social", "activate_app").size(), 1u);
    // The order matters: covering stops the clock with a scale of 0, and uncovering last lets it
    // run for the rest of the test.
    for (const bool covers : {true, false}) {
        SROptions::Set("SocialDialogCoversGame", covers);
        EXPECT_EQ(engine::Time::Scale(), covers ? 0 : 1);
    }

    std::thread([] { engine::Log::Warning("from afar"); }).join();
    // The warning came from another thread, so a frame is played before it is looked for among the
    // last lines.
    game.PlayFrames();
    game.ExpectError("a report");
    FirebaseLog::Error("a report");
    EXPECT_NE(services::EventLog::Entries().back().values.at("last lines").find("[Threaded] from afar"),
              std::string::npos);

    EXPECT_FALSE(Player().HasStartedEvent(std::string()));
    EXPECT_FALSE(Player().HasStartedEvent(EventID::Mirror));
    Player().IncrementTrophyCount(120);
    EXPECT_EQ(NbPrefs::GetString("Arena_1_Complete"), "true");
    game.PlayFrames(4);
    const auto isReset = [](const auto& values) {
        // Events under this name don't all have a type, and at() would throw for those.
        return values.contains("type") && values.at("type") == "events_reset";
    };
    EXPECT_EQ(std::ranges::count_if(ReportsSentTo("engine analytics", "Tutorial Complete"), isReset), 1);

    game.ExpectError("Need Special event's event ID.");
    // Without an event ID, matchmaking must log the error and leave the player in the menu.
    MatchStart::StartMatchmaking(MatchType::SpecialEvent);
    game.Wait(10);
    EXPECT_EQ(engine::SceneManager::ActiveName(), "StandardMenu");

    SaveFile& older = SaveFileManager::GetSaveFile("Older");
    // This is the form in which subfiles were nested as JSON text. Unpacking turns "kept" into a
    // subfile of its own, leaves out the empty "gone", and removes the old key.
    older.OverwriteWithJson(R"({"Subfiles": {"kept": "{\"step\": 4}", "gone": ""}})");
    older.UnpackSubfiles();
    EXPECT_EQ(older.Subfile("kept")->Get("step", 0), 4);
    EXPECT_EQ(older.Get("SubfileList", std::vector<std::string>()), std::vector<std::string>{"kept"});
    EXPECT_FALSE(older.IsSet("Subfiles"));

    EXPECT_TRUE(SROptions::Get<std::string>("EqualsUserData").starts_with("Gold was mismatched"));
    SROptions::Press("TestUserJson");
    EXPECT_EQ(SROptions::Get<std::string>("EqualsUserData"), "All checked properties are equal");
    // The mismatch text puts the player's value first: 1 now, against the 250 of the test data.
    Player().SetPremiumCurrency(1);
    EXPECT_EQ(SROptions::Get<std::string>("EqualsUserData"), "Gems were mismatched 1-250");
}
