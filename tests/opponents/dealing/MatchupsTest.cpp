/*
 * Checks how an opponent is dealt: deck, levels and shown trophies from the trophy matchmaking
 * data, then the planner's goals and spending, and last the testers' popups. Every test starts a
 * game of its own before it touches the inventory or the matchmaking data. The first two call
 * Matchups directly with a random source of fixed seed, the third plays part of a duel, and the
 * fourth presses tester options and looks for text on the screen.
 */
#include "game/opponents/matchups/Matchups.h"
#include "engine/core/Random.h"
#include "game/battle/board/TowerManager.h"
#include "game/battle/board/UnitTower.h"
#include "game/cards/inventory/Inventory.h"
#include "game/core/testers/SROptions.h"
#include "game/opponents/matchups/TrophyMatchmaking.h"
#include "game/opponents/planner/GoapManager.h"
#include "tests/support/MatchDriver.h"
#include "tests/support/NbPlayTests.h"

#include <gtest/gtest.h>
#include <set>

using namespace TDCore;

TEST(Matchups, FollowTheirBracket) {
    GameDriver game;
    game.StartGame();
    engine::Random chance(1);
    TrophyMatchmakingInfo bracket;
    bracket.trophyBracketMax = 100;
    bracket.cardArenaMax = 3;
    bracket.startersAllowed = bracket.startersOnly = false;
    bracket.levels[0] = {2, 2};
    // The second rarity fits no card. Five different cards within the starter and arena limits
    // must still come out, while the checks of rarity and level apply to Common alone.
    for (const std::string rarity : {"Common", "None that exists"}) {
        bracket.maxRarity = rarity;
        std::set<int> ids;
        for (const MatchCard& card :
             Matchups::GenerateMatchupLevelUsingTrophies(TrophyMatchmakingCatalog{{bracket}}, 50, chance).deck) {
            const PlayerInfoStatic& info = *Inventory::Instance()->GetPlayerInfoStatic(card.id);
            EXPECT_TRUE(!info.starter && info.Arena() <= 3);
            EXPECT_TRUE(rarity != "Common" || (info.rarity == rarity && card.level == 2));
            ids.insert(card.id);
        }
        EXPECT_EQ(ids.size(), 5u);
    }
}

TEST(Matchups, TrophiesFollowDeckPlayerOrCrit) {
    GameDriver game;
    game.StartGame();
    engine::Random chance(1);
    auto decks = TrophyMatchmakingLoadoutCatalog::LoadLoadoutCatalog(MatchType::New);
    const MatchSide bot = Matchups::GenerateMatchupLevelUsingTrophies(decks, 700, chance);
    EXPECT_NEAR(Matchups::GenerateOpponentTrophies(decks, bot, 700, false, chance), 700, bot.trophyDeviation);
    for (TrophyMatchmakingLoadout& deck : decks.trophyLoadout) deck.enemyDisplayTrophy = 3000, deck.critMultiplier = 2;
    EXPECT_NEAR(Matchups::GenerateOpponentTrophies(decks, bot, 700, false, chance), 3000, bot.trophyDeviation);
    // With the flag set, the answer is one exact number for the multiplier of 2 set above, instead
    // of a value around the player's 700 or the decks' 3000.
    EXPECT_EQ(Matchups::GenerateOpponentTrophies(decks, bot, 700, true, chance), 951);
}

TEST(Matchups, PlannerFindsGoalsAndBuysOnlyAllowed) {
    MatchDriver match;
    match.game.StartGame();
    const TrophyMatchmakingLoadout loadout =
        TrophyMatchmakingLoadoutCatalog::LoadLoadoutCatalog(MatchType::New).trophyLoadout.at(0);
    MatchDescription duel = MatchDriver::Duel();
    duel.opponent = {.driver = "GoapManager"};
    // Inserting at the front reverses the order: cards a, b, c become c, b, a. The last card of
    // the bot's deck is therefore the loadout's first, which is why its goal is compared with the
    // front of aiGoal.
    for (const int id : loadout.cardID) duel.opponent.deck.insert(duel.opponent.deck.begin(), {.id = id});
    match.Start(duel);
    GoapManager& bot = *engine::SceneManager::FindFirst<GoapManager>();
    // With no tower type allowed the bot must buy nothing, so the counter read before the wait has
    // to be unchanged after it.
    bot.allowedTowerTypes.clear();
    const int bought = TowerManager::GetSide(false).spawnCounter;
    match.game.Wait(10);
    EXPECT_EQ(bot.view.Goal(*TowerManager::GetDeck(false).back()), loadout.aiGoal.front());
    EXPECT_EQ(TowerManager::GetSide(false).spawnCounter, bought);
}

TEST(Matchups, TestersSeeLevelsAndCostOfLoss) {
    GameDriver game;
    game.StartGame();
    for (const auto& [action, text] : {std::pair("ShowDamageLevelInfo", "Attack Level: 1"),
                                       {"ShowExperienceLevelInfo", "additional HP"},
                                       {"ShowLoadoutBreakdown", "Flame - Level 1"},
                                       {"ShowEloWarning", "Rating Points"}}) {
        SROptions::Press(action);
        game.Wait(0.5);
        EXPECT_NE(NbPlayTests::FindText(text), nullptr) << action;
        // Closes the popup, so that its text can't answer the next search.
        game.PressKey(engine::Key::Escape);
        game.Wait(0.5);
    }

    // Leaves the popup open, unlike the loop above, so each call builds on the state left by the
    // one before.
    const auto showsAfter = [&](const char* action, const char* text) {
        SROptions::Press(action);
        game.Wait(0.5);
        return NbPlayTests::FindText(text) != nullptr;
    };
    EXPECT_TRUE(showsAfter("ShowLoadoutBreakdown", "Damage: 100%"));
    EXPECT_FALSE(showsAfter("HideLoadoutBreakdown", "Damage: 100%"));
    SROptions::Press("ShowLoadoutBreakdown");
    SROptions::Press("ShowExperienceLevelInfo");
    EXPECT_TRUE(showsAfter("HideLoadoutBreakdown", "additional HP")) << "other popups should stay open";
}
