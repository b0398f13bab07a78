#include "services/device/Device.h"
#include "engine/platform/Files.h"
#include "engine/platform/Folders.h"
#include "engine/scene/Scene.h"
#include "game/core/NbGameManager.h"
#include "game/core/time/NetworkInfo.h"
#include "game/device/DeviceInfo.h"
#include "game/device/FrameRateController.h"
#include "game/device/native/NativeCallbackManager.h"
#include "services/functions/CloudFunctions.h"
#include "services/network/Network.h"
#include "tests/support/GameDriver.h"
#include "tests/support/RunningServer.h"

#include <csignal>
#include <gtest/gtest.h>

using services::CloudFunctions;
using services::Network;

TEST(Device, IsTabletIfLargeAndBroad) {
    EXPECT_FALSE(DeviceInfo::IsTablet(1080, 2400, 400));
    EXPECT_TRUE(DeviceInfo::IsTablet(1600, 2560, 320));
    EXPECT_FALSE(DeviceInfo::IsTablet(1600, 3200, 320));
    EXPECT_TRUE(DeviceInfo::IsDevicePhone());
}

TEST(Device, CountsFrozenFrames) {
    GameDriver game;
    DeviceInfo::WatchFrame(3.4);
    EXPECT_EQ(DeviceInfo::DetectedANRs(), 0);
    DeviceInfo::WatchFrame(3.6);
    EXPECT_EQ(DeviceInfo::DetectedANRs(), 1);
    NbGameManager::settings.anrDetectorConfig.anrThresholdMs = 0;
    DeviceInfo::WatchFrame(3.6);
    EXPECT_EQ(DeviceInfo::DetectedANRs(), 1);
}

TEST(Device, SetsAsideUnreadableInstallationId) {
    GameDriver game;
    const auto path = engine::Folders::Data() / "installation";
    engine::WriteFile(path / "unreadable", "");
    const std::string id = services::Device::InstallationId();
    EXPECT_EQ(engine::ReadFile(path).bytes, id);
    const std::filesystem::directory_iterator files(path.parent_path());
    EXPECT_TRUE(
        std::any_of(begin(files), end(files), [](const auto& each) { return exists(each.path() / "unreadable"); }));
}

TEST(Device, DetectsFirstStartSinceBoot) {
    GameDriver game;
    EXPECT_TRUE(DeviceInfo::IsColdStart());
    EXPECT_FALSE(DeviceInfo::IsColdStart());
    engine::WriteFile(engine::Folders::Cache() / "lastBoot", "yesterday");
    EXPECT_FALSE(DeviceInfo::IsColdStart()) << "an unknown boot isn't a cold start";
    EXPECT_FALSE(DeviceInfo::IsColdStart());
}

TEST(NetworkInfo, UsesNetworkTimeUnlessDisabled) {
    GameDriver game;
    game.Wait(5);
    NbGameManager::settings.netInfoDisableWebcheck = true;
    NetworkInfo::Instance()->StartChecks();
    game.Wait(5);
    EXPECT_TRUE(NetworkInfo::InternetReachable());
    EXPECT_NEAR(NetworkInfo::TimeSinceStartup(), 10, 0.5);
    NbGameManager::settings.netInfoDisableWebcheck = false;
    EXPECT_FALSE(NetworkInfo::IsTimeKnown()) << "the network hasn't been asked yet";
    game.Wait(3);
    EXPECT_NEAR(NetworkInfo::TimeSinceStartup(), 3, 0.5);
}

TEST(NetworkInfo, ErrorCodeSaysWhatIsMissing) {
    GameDriver game;
    NetworkInfo::Instance()->StartChecks();
    EXPECT_EQ(NetworkInfo::GetErrorCode(), 100000); // the time isn't known yet
    game.PlayFrames(2);
    EXPECT_TRUE(NetworkInfo::InternetReachable());
    Network::web = Network::Web::Pending; // a new check is running, and the last one succeeded
    EXPECT_TRUE(NetworkInfo::InternetReachable());
    Network::web = Network::Web::Missing;
    Network::kind = Network::Kind::None;
    EXPECT_EQ(NetworkInfo::GetErrorCode(), 1001000);
    Network::kind = Network::Kind::Wifi;
    EXPECT_FALSE(NetworkInfo::InternetReachable());
    engine::SceneObject::Create("Manager")->AddComponent<NbGameManager>(); // starts another check
    game.PlayFrames(1);
    EXPECT_TRUE(NetworkInfo::InternetReachable());
}

TEST(NetworkInfo, RetriesWithGrowingPauses) {
    GameDriver game;
    CloudFunctions::Instance().faults.error = "no function";
    NetworkInfo::Instance()->StartChecks();
    game.Wait(100); // the game asks for the time after 0, 5, 15, 35 and 75 seconds
    EXPECT_FALSE(NetworkInfo::IsTimeKnown());
    EXPECT_EQ(NetworkInfo::GetUtcTime().ticks, engine::Clock::SystemUtcTicks());
    CloudFunctions::Instance().faults.error.clear();
    game.Wait(30);
    EXPECT_FALSE(NetworkInfo::IsTimeKnown());
    game.Wait(20);
    EXPECT_TRUE(NetworkInfo::IsTimeKnown());
}

TEST(NetworkInfo, LetsPlayersWithDeadClockBatteryPlay) {
    GameDriver game({.utcTicks = engine::DateTime::Of(2009, 1, 1).ticks});
    NetworkInfo::Instance()->StartChecks();
    game.WaitUntil(&NetworkInfo::InternetReachable);
}

TEST(NetworkInfo, KeepsServerTimeWhileServerIsDown) {
    using engine::Clock;
    const std::int64_t now = Clock::SystemUtcTicks(), hour = Clock::ticksPerHour;
    const auto hoursOff = [&] { return std::lround(double(NetworkInfo::GetUtcTime().ticks - now) / hour); };
    const RunningServer server;
    setenv("KORVANE_SERVER", server.address.c_str(), 1);
    GameDriver game({.utcTicks = now + 3 * hour, .frameSeconds = 0.1});
    NetworkInfo::Instance()->StartChecks();
    game.WaitUntil([] { return NetworkInfo::IsTimeConfirmed(); }, 1e6, "the server's time");
    EXPECT_EQ(hoursOff(), 0);
    server.Signal(SIGKILL);
    game.Wait(600); // the game asks the server again and again
    EXPECT_EQ(hoursOff(), 0);
    EXPECT_TRUE(NetworkInfo::IsTimeConfirmed());
    Clock::SetForTest(now + 7 * hour, Clock::SteadySeconds()); // the player changes the device's clock
    EXPECT_EQ(hoursOff(), 0);
    game.Wait(100);
    EXPECT_EQ(hoursOff(), 7);
    EXPECT_FALSE(NetworkInfo::IsTimeConfirmed());
    unsetenv("KORVANE_SERVER");
}

TEST(FrameRate, FollowsScreenAndPlayer) {
    GameDriver game;
    EXPECT_EQ(FrameRateController::CurrentFrameRate(), 0);
    auto* controller = engine::SceneObject::Create("Rate")->AddComponent<FrameRateController>();
    EXPECT_EQ(controller->GetCurrentFpsTarget(), 30); // power saving is on until there is a player's record
    game.Wait(3);
    EXPECT_NEAR(FrameRateController::CurrentFrameRate(), 60, 0.1);
    EXPECT_TRUE(FrameRateController::IsSleeping());
    FrameRateController::TrackedAction();
    EXPECT_EQ(controller->GetCurrentFpsTarget(), 30);
    for (const int rate : {15, 45}) {
        FrameRateController::SetTempPowersave(true, rate);
        EXPECT_EQ(controller->GetCurrentFpsTarget(), rate);
    }
}

TEST(NativeCallbacks, AreCalledOnceWithAnswer) {
    GameDriver game;
    std::string answers;
    const std::string first =
        NativeCallbackManager::RegisterCallbackFunction([&](const std::string& result) { answers += result; });
    const std::string second =
        NativeCallbackManager::RegisterCallbackFunction([](const std::string&) { throw std::runtime_error("no"); });
    EXPECT_EQ(first + second, "12");
    game.ExpectError("Unable to get results");
    game.ExpectError("Error when calling back from native, reason: no");
    NativeCallbackManager::NativePerformCallback(R"({"callbackId": "1"})");
    for (int i = 0; i < 2; ++i)
        NativeCallbackManager::NativePerformCallback(R"({"callbackId": "1", "result": {"a": 1}})");
    NativeCallbackManager::NativePerformCallback(R"({"callbackId": "2", "result": 0})");
    EXPECT_EQ(answers, R"({"a":1})");
}
