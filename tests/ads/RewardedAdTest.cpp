/*
 * Plays rewarded ads in a driven game and compares what each request answers with how long its ad
 * ran. The fixture starts the game and waits for a first ad, so a test can request one at once.
 * Answers collect in one vector that is compared as a whole, which exposes a missing, doubled or
 * misordered answer. Market() sets how the ad service misbehaves, and the event log shows what was
 * reported.
 */
#include "engine/window/Window.h"
#include "game/ads/GameAdManager.h"
#include "game/ads/house/NbAdPrefab.h"
#include "game/ads/screens/AdOffer.h"
#include "game/ads/screens/RandomNbAdPrefab.h"
#include "game/core/NbGameManager.h"
#include "game/ui/framework/NbModal.h"
#include "services/ads/AdMediation.h"
#include "services/eventlog/EventLog.h"
#include "tests/support/Ads.h"
#include "tests/support/GameDriver.h"
#include "tests/support/NbPlayTests.h"

#include <gtest/gtest.h>
#include <set>

namespace {

using Answers = std::vector<bool>;

class RewardedAd : public testing::Test {
protected:
    RewardedAd() {
        game.StartGame();
        game.WaitUntil(&AdOffer::IsReady, 3, "the first ad");
    }
    void Play() {
        AdOffer::Play(
            "daily_shop", [this](bool isRewarded) { answers.push_back(isRewarded); }, "-1");
    }
    static bool ShowsText(std::string_view text) { return NbPlayTests::FindText(text) != nullptr; }
    static auto& Market() { return services::AdMediation::Instance().market; }

    /// Returns "end_state game_mode" of each report that says whether a rewarded ad was available.
    static std::vector<std::string> FillReports() {
        // Entries are copied because operator[] may insert a key. A report that lacks one of the
        // two values gives an empty part instead of an exception.
        std::vector<std::string> reports;
        for (auto entry : services::EventLog::Entries())
            if (entry.name == "Add to Cart")
                reports.push_back(entry.values["end_state"] + " " + entry.values["game_mode"]);
        return reports;
    }

    GameDriver game;
    Answers answers;
};

TEST_F(RewardedAd, PaysOnceAndSurvivesSceneChange) {
    Play();
    game.Wait(0.5);
    EXPECT_EQ(game.TextOf("AdTimer"), "Skip in 5s");
    // At 0.5 s the skip is still counting down, so this tap leaves the ad running and the next
    // request is refused at once.
    game.Tap("CloseAd");
    Play();
    EXPECT_EQ(answers, Answers{false}) << "a second request must not start a second ad";
    answers.clear();

    game.LoadScene("StandardMenu");
    game.Wait(5);
    // About 5.5 s of the 15 have passed, and the 9.5 left are rounded up to 10. The count goes on
    // across the scene change.
    EXPECT_EQ(game.TextOf("AdTimer"), "Reward in 10s");
    game.Wait(9.8);
    EXPECT_EQ(game.TextOf("AdTimer"), "Reward received!");
    // The reward is earned here, but the answer waits until the ad is gone.
    EXPECT_TRUE(answers.empty());
    game.Wait(2);
    EXPECT_EQ(answers, Answers{true});
    EXPECT_TRUE(AdOffer::IsReady());
    EXPECT_FALSE(NbModal::ModalOpen());
    EXPECT_EQ(FillReports(), std::vector<std::string>{"filled daily_shop"});
}

TEST_F(RewardedAd, PaysNothingIfClosedEarly) {
    Play();
    game.Wait(1);
    Ads::Leave(game);
    EXPECT_FALSE(NbModal::ModalOpen()) << "the key must only close the ad";

    Play();
    // 14.8 s is just short of the reward and 15.2 s, below, just past it. Closing by hand pays
    // only in the second case.
    game.Wait(14.8);
    EXPECT_EQ(game.TextOf("AdTimer"), "Reward in 1s");
    game.Tap("CloseAd");
    game.PlayFrames(3);
    EXPECT_EQ(answers, (Answers{false, false}));

    Play();
    game.Wait(15.2);
    game.Tap("CloseAd");
    game.PlayFrames(3);
    EXPECT_EQ(answers, (Answers{false, false, true}));
}

TEST_F(RewardedAd, PaysIfGameIsClosedAfterReward) {
    Play();
    game.Wait(15.2);
    EXPECT_EQ(game.TextOf("AdTimer"), "Reward received!");
    game.Quit();
    EXPECT_EQ(answers, Answers{true});
}

TEST_F(RewardedAd, LastsEquallyLongAtEveryFrameRate) {
    for (const int rate : {15, 30, 60}) {
        game.frameSeconds = 1.0 / rate;
        const double began = engine::Time::Real();
        Play();
        game.WaitUntil([] { return engine::SceneManager::FindFirst<NbAdPrefab>() == nullptr; }, 20);
        // The ad lasts 15 s plus one more for the reward text. It can end only on a frame, so the
        // tolerance is one frame: about 0.068 s at 15 frames per second.
        EXPECT_NEAR(engine::Time::Real() - began, 16, game.frameSeconds + 0.001) << rate;
        Ads::WaitUntilReady(game);
    }
    Play();
    // The pause outlasts a whole ad, yet the countdown stands where it began, so paused time must
    // not count.
    game.Pause(true);
    game.Wait(20);
    game.Pause(false);
    EXPECT_EQ(game.TextOf("AdTimer"), "Skip in 5s");
}

TEST_F(RewardedAd, LostAdFailsOnceAndNextOneLoads) {
    // The ad that is already loaded fails to show, and no other can be loaded after it.
    Market() = {.noFill = true, .displayFails = true};
    Play();
    game.Wait(1);
    EXPECT_EQ(answers, Answers{false});
    EXPECT_TRUE(ShowsText("lost that ad"));
    game.PressKey(engine::Key::Escape);
    game.Wait(0.5);

    Play();
    game.Wait(0.5);
    EXPECT_TRUE(ShowsText("Loading Ad"));
    EXPECT_EQ(FillReports(), std::vector<std::string>{"unavailable daily_shop"});

    // Assigning a whole new value also resets both faults set above. The second false belongs to
    // the request that found no ad.
    Market() = {.instant = true};
    game.WaitUntil(&AdOffer::IsReady, 4.1);
    Play();
    game.PlayFrames(2);
    EXPECT_EQ(answers, (Answers{false, false, true}));
}

TEST_F(RewardedAd, ShowsEightTowersWithoutRepeats) {
    const char* pictures = std::getenv("KORVANE_PICTURES");
    engine::Window::SetSize({540, 960});
    std::set<std::string> seen;
    std::string last;
    // A tower seen before is left early and the next is requested, with 100 rounds as the limit if
    // some tower never comes up.
    for (int round = 0; round < 100 && seen.size() < 8; ++round) {
        Play();
        const std::string name = engine::SceneManager::FindFirst<NbAdPrefab>()->object->name;
        EXPECT_NE(std::exchange(last, name), name);
        if (!seen.insert(name).second) {
            Ads::Leave(game);
            continue;
        }
        game.frameSeconds = 0.1;
        // The waits add up to 3.6, 7.6, 12.2 and 14.1 s, all before the reward, so the ad is still
        // open for the checks below.
        for (int moment = 0; const double seconds : {3.6, 4.0, 4.6, 1.9}) {
            game.Wait(seconds);
            if (pictures != nullptr) game.SavePicture(fmt::format("{}/ad-{}-{}.png", pictures, seen.size(), moment++));
        }
        EXPECT_TRUE(name.starts_with(game.TextOf("Poster/Name"))) << name;
        EXPECT_TRUE(ShowsText("Best with"));
        Ads::Watch(game);
    }
    EXPECT_EQ(seen.size(), 8u);
}

} // namespace
