#include "services/gameservices/Achievements.h"
#include "game/achievements/AchievementManager.h"
#include "game/core/testers/SROptions.h"
#include "tests/support/NbPlayTests.h"

#include <gtest/gtest.h>

TEST(Achievements, AreReportedOneASecondAndCompletedOnce) {
    GameDriver game;
    game.StartGame();
    auto& account = services::Achievements::Instance();
    account.standsInForAccount = true;
    static int wins = 199, asked = 0, completions = 0;
    AchievementManager::Achievements = {
        {"Wins", "w", "wins", [] { return ++asked, wins; }, 200},
        {"Broken", "b", "broken", []() -> int { throw std::runtime_error("no counter"); }, 1},
        {"Half", "h", "half", [] { return 1; }, 2}};
    AchievementManager::AchievementTrackingDelegate = [](const NbAchievement&) { ++completions; };
    using Progress = services::Achievements::Progress;
    const auto stored = [&] {
        Progress progress;
        account.Load([&](const auto& answer) { progress = *answer.value; });
        game.PlayFrames(2);
        return progress;
    };

    for (int times = 0; times < 3; ++times) AchievementManager::CheckAchievementUnlock();
    game.Wait(0.5);
    EXPECT_EQ(stored(), (Progress{{"wins", 99}}));
    game.Wait(6);
    EXPECT_EQ(stored(), (Progress{{"wins", 99}, {"half", 50}}));
    EXPECT_EQ(asked, 2); // two requests during a pass cause only one more pass
    EXPECT_EQ(completions, 0);

    wins = 200;
    account.faults.error = "unreachable";
    AchievementManager::CheckAchievementUnlock();
    game.Wait(0.5);
    account.faults = {};
    game.Wait(6);
    wins = 300;
    AchievementManager::CheckAchievementUnlock();
    game.Wait(6);
    EXPECT_EQ(stored().at("wins"), 100);
    EXPECT_EQ(completions, 1);
}

TEST(Achievements, ButtonAsksToSignInOrShowsList) {
    GameDriver game;
    game.StartGame();
    AchievementManager::OnAchievementButtonPressed();
    game.Wait(1);
    EXPECT_NE(NbPlayTests::FindText("to allow achievements"), nullptr);
    SROptions::Press("ShowAchievements");
    game.Wait(5);
    EXPECT_NE(NbPlayTests::FindText("Reach level 4"), nullptr);
    EXPECT_NE(NbPlayTests::FindText("25/100"), nullptr);
}
