/*
 * Checks three smaller social features, each in a game of its own: the local score tables, the
 * chat and referral pages, and the rewards for visiting communities. The tests change the state
 * directly, through the day offset, the tester options or a catalog flag, and then compare the
 * stored values with the texts on screen.
 */
#include "game/core/NbGameManager.h"
#include "game/core/testers/SROptions.h"
#include "game/persistence/record/UserData.h"
#include "game/progression/arenas/catalog/ArenaCatalog.h"
#include "game/social/community/Communities.h"
#include "game/social/referrals/screens/ReferralController.h"
#include "game/social/scores/ScoreTracker.h"
#include "game/ui/shell/StandardUIController.h"
#include "services/eventlog/EventLog.h"
#include "tests/social/SocialGame.h"

#include <gtest/gtest.h>

using namespace SocialGame;

TEST(LocalScores, KeepBestThreeOfEachPeriod) {
    GameDriver game;
    game.StartGame();
    ScoreTracker& tracker = *ScoreTracker::Instance();
    for (const int score : {10, 5, 7}) EXPECT_TRUE(tracker.AddScore(score));
    // The table is full with 10, 7 and 5, and a score that only equals the lowest does not get in.
    EXPECT_FALSE(tracker.AddScore(5));
    const ScoreTracker::Table best{10, 7, 5}, none{};
    // The offsets count from today and are assigned, not added up. After six days the weekly table
    // still holds; after seven it is empty. The daily one is empty both times, and the all-time
    // one never changes.
    for (const auto& [days, weekly] : {std::pair(6, best), std::pair(7, none)}) {
        NbGameManager::advancingDays = days;
        // Init has to run after the day changes, so that the tables are checked against the new
        // date.
        tracker.Init();
        EXPECT_EQ(tracker.GetDailyScores(), none);
        EXPECT_EQ(tracker.GetWeeklyScores(), weekly);
        EXPECT_EQ(tracker.GetAllTimeScores(), best);
    }
    SROptions::Press("ShowLocalScores");
    EXPECT_EQ(game.TextOf("AllTime/Score2"), "7");
}

TEST(SocialSubPages, LeadToChatAndReferrals) {
    GameDriver game;
    game.StartGame();
    SROptions::Press("ShowChatRow");
    game.Wait(0.5);
    game.Find("Received/Other/InviteHighlight");
    EXPECT_EQ(game.TextOf("Sent/Own/Text"), "CancelInvite");
    // The message is handed directly to the chat client's handler, so no second player has to send
    // it.
    NbChatClient::OnNewChatMessage("ben", {{.PhotonUserId = "ben", .Nickname = "Ben"}, "Hello"});
    EXPECT_EQ(game.TextOf("Received/Other/Text"), "Hello");
    // The order matters, as the first two buttons lead to the page that holds the others; a few
    // frames pass between taps for it to appear.
    for (const char* button : {"ToOverview", "ToReferrals", "Referrals/Email", "Referrals/Share"}) {
        game.Tap(button);
        game.PlayFrames(3);
    }
    EXPECT_EQ(game.TextOf("Referrals/Progress"), "2/1");
    const int coins = UserData::Instance()->FreemiumCurrency();
    game.Tap("Referrals/Claim");
    EXPECT_GT(UserData::Instance()->FreemiumCurrency(), coins);
    EXPECT_EQ(ReferralController::ReferredFriends(), 1);
}

TEST(Communities, PayOnceWhileEnabled) {
    GameDriver game;
    game.StartGame();
    EXPECT_FALSE(Communities::ShouldEnableNotification());
    // Current() gives read-only access, so the cast is needed to switch the communities on for
    // this test.
    const_cast<ArenaCatalog&>(ArenaCatalog::Current()).showCommunity = true;
    EXPECT_TRUE(Communities::ShouldEnableNotification());
    StandardUIController::Instance()->OpenWindow("menu/PromoCodes");
    game.Wait(0.5);
    Picture(game, "communities");
    EXPECT_EQ(engine::SceneManager::FindObject("Buttons/Tiktok"), nullptr) << "Tiktok has no address";

    const int gems = UserData::Instance()->PremiumCurrency();
    game.Tap("Buttons/Discord");
    // The tap has already claimed Discord. This second claim must add no gems, so the total stays
    // at 10 more, yet it is logged as a link again, which makes two entries.
    Communities::Claim(Community::Discord);
    EXPECT_EQ(UserData::Instance()->PremiumCurrency(), gems + 10);
    EXPECT_EQ(std::ranges::count(services::EventLog::Entries(), "link", &services::EventLog::Entry::channel), 2);
    // With Discord and Reddit both claimed nothing is left to collect, so the notification goes
    // out.
    Communities::Claim(Community::Reddit);
    EXPECT_FALSE(Communities::ShouldEnableNotification());
}
