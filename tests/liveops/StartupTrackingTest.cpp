#include "game/liveops/StartupTracking.h"
#include "game/core/NbGameManager.h"
#include "game/device/AndroidANRInfo.h"
#include "game/persistence/prefs/NbPrefs.h"
#include "game/persistence/transfer/SavedProgress.h"
#include "services/eventlog/EventLog.h"
#include "services/network/Network.h"
#include "services/settings/RemoteValues.h"
#include "tests/persistence/SavedGame.h"
#include "tests/support/GameDriver.h"

#include <gtest/gtest.h>
#include <nlohmann/json.hpp>

using services::EventLog;

namespace {

const EventLog::Entry* Find(const std::string& name) {
    for (const EventLog::Entry& entry : EventLog::Entries())
        if (entry.name == name) return &entry;
    return nullptr;
}

} // namespace

TEST(StartupTracking, ReportsOpenMenuOnce) {
    GameDriver game;
    game.StartGame();
    game.PlayFrames(5);
    const EventLog::Entry* launch = Find("login");
    ASSERT_NE(launch, nullptr);
    EXPECT_EQ(launch->values.at("currentlevel"), "0");
    EXPECT_LT(std::stod(launch->values.at("type")), 2);
    game.Quit();
    EXPECT_EQ(Find("startup_quit"), nullptr);
}

TEST(StartupTracking, KnowsPlayersUsualHour) {
    GameDriver game;
    const std::pair<std::vector<std::int32_t>, int> cases[] = {
        {{-1, -1}, 12}, {{9, 9, 20, -1}, 9}, {{9, 20, -1}, 14}, {{9, 9, 20, 20, 7}, 9}, {{7, -1}, 7}};
    for (const auto& [hours, usual] : cases) {
        NbPrefs::SetIntArr("startup:lastSevenFirstStartupHours", hours, true);
        EXPECT_EQ(StartupTracking::GetAverageStartupHour(), usual);
    }
}

TEST(StartupTracking, DetectsFirstStartOfDay) {
    GameDriver game;
    StartupTracking* tracking = StartupTracking::Instance();
    tracking->BeginStartup();
    EXPECT_TRUE(StartupTracking::IsFirstDailyStartup);
    EXPECT_EQ(StartupTracking::GetAverageStartupHour(), NbGameManager::GetUtcNow().Hour());
    StartupTracking::IsFirstDailyStartup = false;
    tracking->BeginStartup();
    EXPECT_FALSE(StartupTracking::IsFirstDailyStartup);
}

TEST(AndroidANRInfo, ReportsLatestEvents) {
    GameDriver game;
    for (const char* name : {"a", "b", "c", "d", "e", "f"}) AndroidANRInfo::NewPlayerStatEvent(name);
    const std::string time = NbGameManager::GetUtcNow().Format("%H:%M:%S");
    AndroidANRInfo::NewStateEvent("startAdSDK");
    AndroidANRInfo::OnApplicationPause(true);
    const auto report = nlohmann::ordered_json::parse(AndroidANRInfo::GetReport());
    EXPECT_EQ(report["playerStatEventQueueString"], "b-c-d-e-f-");
    EXPECT_EQ(report["stateEventQueueString"], "startAdSDK" + time + "-");
    EXPECT_EQ(report["applicationPauseTime"], time);
    EXPECT_EQ(report["isApplicationPause"], true);
    EXPECT_EQ(report["isApplicationPausePS"], false);
    EXPECT_EQ(report.size(), 9u);
}

TEST(StartupTracking, ReportsQuitInNextRun) {
    SavedGame saved;
    const auto expectReportOf = [&](const std::string& expected) {
        saved.PlayFromFirstFrame([&](GameDriver& game) {
            game.StartGame();
            game.Wait(2); // events are held back at first
            const EventLog::Entry* quit = Find("startup_quit");
            const std::string mode = quit ? quit->values.at("game_mode") : "";
            EXPECT_EQ(mode.substr(0, mode.find('_')), expected);
        });
    };
    expectReportOf("");
    for (const auto& [stage, comesBack, reported] :
         {std::tuple(LoadingStage::RemoteConfig, false, "RemoteConfig"), // before the saves are loaded
          {LoadingStage::EnterMainScene, false, "EnterMainScene"},
          {LoadingStage::EnterMainScene, true, ""}}) {
        SCOPED_TRACE(fmt::format("{}, comes back: {}", NameOf(stage), comesBack));
        const auto leave = [&, stage = stage, comesBack = comesBack](GameDriver& game) {
            // If this run received its remote settings, it could send the report itself.
            services::RemoteValues::Instance().faults.silent = true;
            services::Network::kind = services::Network::Kind::None;
            NbGameManager::WaitFor(engine::Task::Open()); // keeps the start in EnterMainScene
            game.LoadScene("Splash");
            game.WaitUntil([&] { return NbGameManager::currentStage >= stage; }, 30);
            game.Pause(true);
            if (comesBack) game.Pause(false);
            game.WaitUntil(&SavedProgress::IsStored);
        };
        saved.PlayFromFirstFrame(leave, SavedGame::End::Crash);
        expectReportOf(reported);
        expectReportOf(""); // each quit is reported once
    }
}
