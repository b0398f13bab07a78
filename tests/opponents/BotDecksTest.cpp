#include "game/opponents/matchups/Matchups.h"

#include "engine/assets/Assets.h"
#include "engine/core/Random.h"
#include "game/opponents/matchups/OpponentProfile.h"
#include "game/opponents/matchups/TrophyMatchmaking.h"
#include "game/progression/arenas/catalog/ArenaCatalog.h"
#include "tests/cards/Collection.h"

using BotDecks = Collection;
using Decks = TrophyMatchmakingLoadoutCatalog;

TEST_F(BotDecks, EveryTrophyCountHasSuitableCards) {
    engine::Random chance(1);
    for (const MatchType type : {MatchType::New, MatchType::Coop}) {
        const Decks decks = Decks::LoadLoadoutCatalog(type);
        EXPECT_EQ(decks.FirstGap(), std::nullopt);
        for (const ArenaInfo& arena : ArenaCatalog::Current().arena)
            for (const int trophies : {arena.trophyMin, arena.trophyMax}) {
                EXPECT_NE(TrophyMatchmakingCatalog::Current().Find(trophies), nullptr) << trophies;
                const MatchSide bot = Matchups::GenerateMatchupLevelUsingTrophies(decks, trophies, chance);
                ASSERT_EQ(bot.deck.size(), 5u);
                for (const MatchCard& card : bot.deck) EXPECT_LE(Card(card.id).arena, arena.id) << trophies;
            }
    }
}

TEST_F(BotDecks, GapsAreReportedAndFilledWithStarters) {
    Decks decks = Decks::LoadLoadoutCatalog(MatchType::New);
    for (TrophyMatchmakingLoadout& deck : decks.trophyLoadout) {
        if (deck.Holds(0)) deck.trophyBracketMax = 9;
        if (deck.Holds(700)) deck.cardID.back() = 5000;
    }
    EXPECT_EQ(decks.FirstGap(), 10);

    engine::Random chance(1);
    for (const int trophies : {10, 700}) {
        game.ExpectError("BROKEN MATCH");
        const MatchSide bot = Matchups::GenerateMatchupLevelUsingTrophies(decks, trophies, chance);
        ASSERT_EQ(bot.deck.size(), 5u);
        for (const MatchCard& card : bot.deck) EXPECT_TRUE(Card(card.id).starter);
    }
}

TEST_F(BotDecks, FollowWeightsAndLevelLimits) {
    Decks decks = Decks::LoadLoadoutCatalog(MatchType::New);
    decks.trophyLoadout.resize(2);
    decks.trophyLoadout[0].statSuppressor = 0.25f;
    decks.trophyLoadout[1].probability = 3;
    decks.trophyLoadout[1].levels.fill({90, 99});

    engine::Random chance(1);
    int first = 0;
    for (int i = 0; i < 400; ++i) {
        const MatchSide bot = Matchups::GenerateMatchupLevelUsingTrophies(decks, 0, chance);
        first += bot.damageFactor == 0.25f;
        EXPECT_GE(bot.critMultiplier, 1);
        for (const MatchCard& card : bot.deck) EXPECT_LE(card.level, Card(card.id).TopLevel());
    }
    EXPECT_NEAR(first, 100, 30);
}

TEST_F(BotDecks, BotLooksLikeNearbyPlayer) {
    user->SetTotalTrophyAmount(800);
    const MatchSide bot = Matchups::DrawBot(MatchType::New);
    EXPECT_NEAR(bot.trophies, 800, 15);
    EXPECT_EQ(bot.arena, ArenaCatalog::Current().GetCurrentArenaLevel(bot.trophies));
    EXPECT_TRUE(bot.expLevel >= 1 && bot.expLevel <= 7) << bot.expLevel;
    EXPECT_EQ(OpponentProfile::Instance().historicalUsernameTrophies.at(bot.name), bot.trophies);
    for (const std::string country : OpponentProfile::countries)
        EXPECT_TRUE(engine::Assets::FindResource("Country/" + country)) << country;
}
