#include "game/analytics/PlayerStat.h"
#include "game/core/bundles/CatalogCheck.h"
#include "game/notifications/NotificationSetup.h"
#include "game/notifications/NotificationsManager.h"
#include "game/persistence/PendingSaves.h"
#include "game/persistence/transfer/SavedProgress.h"
#include "game/rush/NbRushModeController.h"
#include "game/rush/RivalNames.h"
#include "game/rush/RushModePrefs.h"
#include "game/rush/RushSettings.h"
#include "services/notifications/Notifications.h"
#include "tests/challenge/Hosted.h"
#include "tests/persistence/SavedGame.h"

#include <gtest/gtest.h>

namespace {

using RushReward = RushModeConfig::Reward;

NbRushModeController& PlaceRush(std::string config = RushSettings::BuiltInConfig(true)) {
    RushSettings::rushModeConfig = std::move(config);
    return *engine::SceneObject::Create("Rush")->AddComponent<NbRushModeController>();
}

} // namespace

TEST(RushMode, RunsFromCooldownToReward) {
    HostedGame game;
    const int coins = Player().FreemiumCurrency();
    game.Open("RushMode");
    NbRushModeController& rush = *NbRushModeController::Instance();
    const auto isIn = [&](const char* phase) { return game.TextOf("Content/Phase").starts_with(phase); };
    EXPECT_TRUE(isIn("Window open"));
    game.WaitUntil([&] { return isIn("Cooldown"); }, 42, "the window's end");
    EXPECT_TRUE(rush.Ready()) << "the configuration is read again, and must still be enabled";
    game.Wait(35);
    EXPECT_TRUE(isIn("Cooldown"));
    game.WaitUntil([&] { return isIn("Window open"); }, 8, "the next window");

    game.Touch("Content/Offer");
    game.CheckScreen("rush-popup");
    game.Touch("Frame/Start");
    const std::size_t rivals = LeaderboardBotHandler::Instance().BotList().size();
    EXPECT_TRUE(rivals >= 80 && rivals <= 354) << rivals;
    for (int tap = 0; tap < 3; ++tap) game.Tap("Actions/ScoreTen");
    game.Wait(8);
    game.CheckScreen("rush");

    game.Tap("Actions/Pause");
    const double left = rush.RushModeTimeLeft();
    game.Wait(15);
    game.Tap("Actions/Pause");
    EXPECT_NEAR(rush.RushModeTimeLeft(), left, 2);
    for (int tap = 0; tap < 17; ++tap) game.Tap("Actions/ScoreTen");
    game.WaitUntil([&] { return !rush.HasRushModeStarted(); }, 13, "the end of the rush");

    EXPECT_TRUE(game.TextOf("Content/Standing").starts_with("Final rank 1 with 200 points"));
    EXPECT_EQ(rush.RedeemRushRewards(), (RushReward{2000, "coin"}));
    EXPECT_EQ(Player().FreemiumCurrency(), coins);
    const auto reports = game.Sent("Join Group", "rush_mode");
    ASSERT_EQ(reports.size(), 1u);
    EXPECT_EQ(reports[0].gameMode2, "200_1");
    EXPECT_EQ(reports[0].score, 20);
    game.Tap("Actions/ScoreOne");
    EXPECT_EQ(rush.LatestRushScore(), 200);
}

TEST(RushMode, KilledRushResumesOrEnds) {
    SavedGame saved;
    saved.PlayFromFirstFrame(
        [&](GameDriver& game) {
            game.frameSeconds = 0.04;
            game.StartGame();
            game.WaitUntil(
                [&] { return engine::Clock::SystemUtcTicks() >= saved.now + 10 * engine::Clock::ticksPerSecond; }, 11);
            NbRushModeController& rush = PlaceRush();
            rush.StartRushMode();
            game.Wait(23); // until the first rush has ended, since later ones must be resumed, too
            rush.StartRushMode();
            rush.OnRushScored(42);
            game.Wait(10);
            EXPECT_TRUE(PendingSaves::Finish());
        },
        SavedGame::End::Crash);
    saved.now += 45 * engine::Clock::ticksPerSecond;
    saved.Play(
        [](GameDriver& game) {
            const NbRushModeController& rush = PlaceRush(RushSettings::BuiltInConfig(false));
            EXPECT_NEAR(rush.RushModeTimeLeft(), 8, 1);
            EXPECT_EQ(rush.LatestRushScore(), 42);
            EXPECT_GT(rush.GetLeaderBoardData("Me").at(0).botScore, 42) << "the rivals must keep their points";
            game.Wait(7);
            EXPECT_TRUE(PendingSaves::Finish());
        },
        SavedGame::End::Crash);
    saved.now += engine::Clock::ticksPerHour;
    saved.Play([](GameDriver&) {
        const NbRushModeController& rush = PlaceRush();
        EXPECT_FALSE(rush.HasRushModeStarted());
        EXPECT_EQ(rush.GetPlayerFinalRank(), 2) << "behind the rivals who aim at 100 and 50, ahead of 33";
        EXPECT_EQ(rush.GetFinalReward(), (RushReward{500, "coin"}));
    });
}

TEST(RushMode, WindowDuringStartSchedulesReminder) {
    GameDriver game;
    SavedGame::LoadSaves(game);
    engine::SceneObject::Create("Notifications")->AddComponent<NotificationsManager>();
    PlaceRush();
    game.PlayFrames(2);
    const engine::DateTime opened = RushModePrefs::TimeWindowCountdownStartTime.Get();
    EXPECT_TRUE(RushModePrefs::HasTimeWindowCountdownStarted);
    game.Wait(3);
    NotificationSetup::Begin();
    std::vector<engine::DateTime> reminders;
    for (const services::Notice& notice : services::Notifications::Instance().Scheduled())
        if (notice.type == "Rush Mode") reminders.push_back({notice.deliveryUtcTicks});
    ASSERT_EQ(reminders.size(), 1u);
    EXPECT_NEAR(reminders[0].SecondsSince(opened), 80, 1);
}

TEST(RushMode, ForgetsPreviousPlayersRush) {
    GameDriver game;
    SavedGame::LoadSaves(game);
    PlaceRush().StartRushMode();
    RushSettings::rushModeConfig = RushSettings::BuiltInConfig(false);
    const NbRushModeController& rush = *NbRushModeController::Instance();
    SavedProgress::OnReplaced();
    EXPECT_TRUE(rush.HasRushModeStarted()) << "the other player's own rush goes on";
    RushModePrefs::HasRushModeStarted = false;
    SavedProgress::OnReplaced();
    EXPECT_FALSE(rush.Ready());
}

TEST(RushMode, SurvivesBrokenStateAndWaitsForLevel) {
    GameDriver game;
    SavedGame::LoadSaves(game);
    for (const char* config : {"", "{", "[1]", "7"}) {
        NbRushModeController& rush = PlaceRush(config);
        rush.StartRushMode();
        game.PlayFrames(2);
        EXPECT_FALSE(rush.Ready()) << config;
        engine::Destroy(rush.object);
    }

    RushModePrefs::HasRushModeStarted = true;
    RushModePrefs::CurrentRushConfig = "{broken";
    RushModePrefs::BotState = R"([{"botScore": "many"}])";
    NbRushModeController& rush = PlaceRush(R"({"enabled": true, "durationSec": 5, "startingLevel": 3})");
    EXPECT_FALSE(rush.HasRushModeStarted());
    rush.StartRushMode();
    EXPECT_FALSE(rush.HasRushModeStarted());
    rush.SetCurrentLevel(3);
    rush.StartRushMode();
    EXPECT_TRUE(rush.HasRushModeStarted());
}

TEST(RushRivals, RankThePlayer) {
    const auto field = [](float last) {
        LeaderboardBotHandler::Field bots(100, {.botScore = 70});
        bots[10].botScore = last;
        bots[20].botScore = 70.6f;
        return bots;
    };
    const struct {
        float last;
        int score, rank;
        bool isListed;
    } cases[] = {{10.4f, 71, 0, true}, {10.4f, 70, 99, true}, {10.4f, 0, 100, false}, {60, 0, 140, false}};
    for (const auto& [last, score, rank, isListed] : cases) {
        auto bots = field(last);
        EXPECT_EQ(LeaderboardBotHandler::FindPlayerRank(score, bots), rank);
        EXPECT_EQ(bots[0].botScore, 70.6f);
        const auto all =
            LeaderboardBotHandler::GetAllLeaderboardList(bots, {.botScore = 1.f * score, .isPlayer = true});
        EXPECT_EQ(all.size(), 100u + isListed);
        EXPECT_TRUE(!isListed || all.at(rank).isPlayer);
    }
}

TEST(RushRivals, NeverShareAName) {
    GameDriver game;
    game.StartGame();
    LeaderboardBotHandler::Instance().Init(false);
    std::set<std::string> names;
    for (const auto& bot : LeaderboardBotHandler::Instance().BotList()) EXPECT_TRUE(names.insert(bot.botname).second);
    EXPECT_GE(names.size(), 80u);

    RivalNames doubled = RivalNames::Current();
    doubled.botNames.push_back(doubled.botNames.front());
    CatalogCheck check;
    doubled.Check(check);
    EXPECT_EQ(check.mistakes.size(), 1u);
}
