#include "game/battle/match/GameControl.h"
#include "game/battle/match/TDCore.h"
#include "game/battle/perks/RscManager.h"
#include "tests/support/MatchDriver.h"

#include <gtest/gtest.h>

using namespace TDCore;

namespace {

/// Records the result of every match that ends.
struct Results : std::vector<MatchResult> {
    Results() {
        onGameOverE.Subscribe(this, [this](MatchResult result) { push_back(result); });
    }
    ~Results() { onGameOverE.Unsubscribe(this); }
};

TEST(GameControl, FirstSideWithoutLivesLoses) {
    MatchDriver match;
    const Results results;
    match.Start(MatchDriver::Duel());
    GameControl::LostLife(2, true);
    GameControl::LostLife(-5, true);
    EXPECT_EQ(GameControl::GetLife(true), 1);
    GameControl::LostLife(7, false);
    GameControl::LostLife(1, true);
    GameControl::EndGame(MatchResult::Lose);
    GameControl::StartGame();
    EXPECT_EQ(results, std::vector{MatchResult::Win});
    EXPECT_TRUE(GameControl::IsGameOver());
    EXPECT_EQ(GameControl::GetLife(true), 1);
    EXPECT_EQ(GameControl::GetLife(false), 0);
}

TEST(GameControl, CoopPartnersLoseTogether) {
    MatchDriver match;
    MatchDescription coop = MatchDriver::Duel();
    coop.type = MatchType::Coop;
    match.Start(coop);
    GameControl::LostLife(1, false);
    EXPECT_EQ(GameControl::Instance()->result, MatchResult::Lose);
}

TEST(GameControl, LivesAreGainedOnlyWithCap) {
    MatchDriver match;
    match.Start(MatchDriver::Duel());
    GameControl::LostLife(2, true);
    GameControl::GainLife(1, true);
    EXPECT_EQ(GameControl::GetLife(true), 1);
    GameControl::Instance()->capLife = true;
    GameControl::GainLife(9, true);
    EXPECT_EQ(GameControl::GetLife(true), 3);
    GameControl::ModifyLifeCap(2, true);
    EXPECT_EQ(GameControl::GetLife(true), 5);
    GameControl::ModifyLifeCap(-1, true);
    EXPECT_EQ(GameControl::GetLife(true), 4);
}

TEST(GameControl, InvalidDeckMakesDraw) {
    MatchDriver match;
    for (const auto& deck :
         {MatchDriver::Deck({0, 1, 2, 3, 1}), MatchDriver::Deck({0, 1, 2, 3, 4711}), MatchDriver::Deck({0, 1, 2, 3})}) {
        MatchDescription duel = MatchDriver::Duel();
        duel.opponent.deck = deck;
        match.Start(duel);
        match.game.Wait(1);
        EXPECT_EQ(GameControl::Instance()->result, MatchResult::Draw);
        EXPECT_FALSE(GameControl::IsReady());
    }
}

TEST(GameControl, StartFollowsDescription) {
    MatchDriver match;
    MatchDescription duel = MatchDriver::Duel();
    duel.startDelay = 3;
    duel.startingHammers = 150;
    match.Start(duel);
    EXPECT_NEAR(GameControl::Instance()->totalGameTime, 3, 0.1);
    EXPECT_EQ(RscManager::GetRscAmount(false), 150);
    EXPECT_EQ(RscManager::GetTotalRscGained(true), 150);
    GameController::SetDeck(true, {});
    EXPECT_EQ(GameController::match.player.deck, duel.player.deck) << "decks can't change during a match";
}

TEST(MatchStatistics, FindBestTower) {
    MatchStatistics statistics;
    EXPECT_EQ(statistics.GetTowerMVP().cardId, -1);
    statistics.AddDamage(9, 0, false);
    EXPECT_EQ(statistics.GetTowerPerformances(false).at(0).share, 0);
    for (const int card : {4, 2, 2, 4}) statistics.AddDamage(card, 50, true);
    EXPECT_EQ(statistics.GetTowerMVP().cardId, 4);
    EXPECT_EQ(statistics.GetTowerMVP().share, 0.5f);
    statistics.AddDamage(9, 60, false);
    EXPECT_EQ(statistics.GetTowerMVP(false).cardId, 9) << "it dealt all the damage of its side";
    statistics.AddDamage(9, 40, false);
    EXPECT_FALSE(statistics.GetTowerMVP().isPlayer);
}

} // namespace
