#include "game/battle/match/flow/SideDriver.h"
#include "game/battle/match/stakes/Boosts.h"
#include "game/battle/match/stakes/CoopEntries.h"
#include "game/battle/match/stakes/Settlement.h"
#include "game/core/NbGameManager.h"
#include "game/persistence/prefs/PlayerPrefsHandler.h"
#include "tests/battle/match/MatchFromMenu.h"
#include "tests/support/Ads.h"

using namespace TDCore;

namespace {

class CoopFromMenu : public MatchFromMenu {
protected:
    /// Uses up all entries, with the last refill this many hours ago.
    void Exhaust(double hoursAgo) {
        PlayerPrefsHandler::LastCoopModeTicks.Set(std::to_string(NbGameManager::GetUtcNow().AddHours(-hoursAgo).ticks));
        PlayerPrefsHandler::CoopModeCount.Set(0);
        game.Wait(0.5);
    }
    void OfferAds() { Ads::MakeInstant(game); }
};

TEST_F(CoopFromMenu, PlaysAndShowsReachedWave) {
    PlayerPrefsHandler::CoopModeCount.Set(10); // left from a pass that has ended
    game.Wait(0.5);
    EXPECT_EQ(game.TextOf("Entries"), "5/5");
    Exhaust(1);
    CoopEntries::IncreaseCoopCount(9);
    game.Wait(0.5);
    EXPECT_EQ(game.TextOf("Entries"), "5/5");
    ExpectSoundScreen();
    Tap("Modes/Coop");
    NbPlayTests::ClickButtonWithText(game, "Quick Match");
    WaitForBoards();
    ASSERT_TRUE(GameControl::IsCoopMode());
    SpawnManager::Instance()->tutorial.ticketOverride = 1; // as if a lesson had promised a ticket
    game.Wait(1);
    SideDriver::Seat("RandomDriver", true, *GameControl::Instance()->object);
    game.WaitUntil([] { return SpawnManager::GetCurrentWaveIndex() == 2; }, 200);
    game.Wait(4);
    GameControl::LostLife(1, false);
    WaitForResults();
    EXPECT_TRUE(VisibleMatch::ShowsText("Wave 3 is your new record"));
    EXPECT_GT(PlayerPrefsHandler::GoalTarget(), 0);
    EXPECT_EQ(game.TextOf("Rewards/Tickets/Amount"), fmt::format("+{}", PlayerPrefsHandler::GoalTarget()));

    ReturnToMenu();
    EXPECT_EQ(game.TextOf("Entries"), "4/5");
    EXPECT_EQ(Player().GetBestWave(RecordCategory::ThisSeason), 3);
    EXPECT_EQ(reported.at("game").type, "coop");
}

TEST_F(CoopFromMenu, OffersGemsOrAdWithoutEntries) {
    Exhaust(22.91);
    OfferAds();
    Player().SetPremiumCurrency(29);
    EXPECT_EQ(game.TextOf("Entries"), "0/5");
    Tap("Modes/Coop");
    EXPECT_TRUE(VisibleMatch::ShowsText("Wait 1h:5m"));
    ExpectSoundScreen();
    Tap("Watch");
    EXPECT_EQ(game.TextOf("Entries"), "1/5");

    Exhaust(1);
    Player().SetPremiumCurrency(40);
    Tap("Modes/Coop");
    game.Tap("Gems/Buy");
    Tap("Gems/Buy"); // an accidental second tap
    EXPECT_EQ(Player().PremiumCurrency(), 10);
    EXPECT_EQ(game.TextOf("Entries"), "5/5");
    EXPECT_EQ(reported.at("currency_grant").gameMode, "0_-30_0_0_0");

    Exhaust(24 - 5.0 / 3600);
    Tap("Modes/Coop");
    EXPECT_TRUE(VisibleMatch::ShowsText("Wait 0m:3s"));
    game.Wait(5);
    EXPECT_FALSE(VisibleMatch::Shows("Clock/Countdown"));
    EXPECT_EQ(game.TextOf("Entries"), "5/5");

    Exhaust(1);
    Tap("Modes/Coop");
    Tap("Gems/Buy");
    EXPECT_EQ(Player().PremiumCurrency(), 10);
    EXPECT_EQ(CoopEntries::Count(), 0);
    EXPECT_TRUE(reported.contains("pinch"));
}

TEST_F(CoopFromMenu, AdBoostsOnlyNextDuel) {
    OfferAds();
    game.Wait(0.5);
    EXPECT_FALSE(VisibleMatch::Shows("Battle/Boost")) << "the first arenas have no boosts";
    Player().SetTotalTrophyAmount(1000);
    Player().CheckCurrentArena();
    game.Wait(1);
    Tap("Battle/Boost");
    NbPlayTests::ClickButtonWithText(game, "Boost");
    game.Wait(1);
    EXPECT_TRUE(VisibleMatch::Shows("Battle/Boosted"));
    EXPECT_FALSE(VisibleMatch::Shows("Battle/Boost"));

    EnterDuel();
    EXPECT_TRUE(reported.at("game").type2.starts_with("a_1_b_1_c_0"));
    GameControl::LostLife(3, false);
    EXPECT_TRUE(Settlement::Last().isBoosted);
    EXPECT_FALSE(Boosts::GetGameModeBoosted(Boosts::BoostMode::PVP));
}

} // namespace
