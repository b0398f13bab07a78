#include "game/cards/inventory/Inventory.h"
#include "game/cards/pools/CardPools.h"
#include "game/churn/ChurnCatalog.h"
#include "game/churn/ChurnManager.h"
#include "game/core/NbGameManager.h"
#include "game/core/bundles/CatalogCheck.h"
#include "game/core/testers/SROptions.h"
#include "game/core/time/Seasons.h"
#include "game/persistence/record/fields/PassFields.h"
#include "tests/persistence/SavedGame.h"

#include <gtest/gtest.h>

namespace {

using EndCase = ChurnManager::ChurnEndCase;

/// Draws 40 cards, and returns how many of them the player doesn't own.
int UnownedDraws(const std::string& rarity, Chests::ChestOrigin origin) {
    const auto drawn = CardPools::GetCardsFromPoolByRarity(CardPools::GetPool("BasicCardPool"), rarity, 40,
                                                           {.allowDuplicates = true, .origin = origin});
    return static_cast<int>(std::ranges::count_if(drawn, &PlayerInfoStatic::IsLocked));
}

void OpenMenuOnDay(GameDriver& game, int day) {
    NbGameManager::advancingDays = day;
    game.LoadScene("StandardMenu");
    game.Wait(0.5);
}

TEST(Churn, ReturningPlayerFindsMissingCards) {
    SavedGame saved;
    const auto play = [&](const std::function<void(GameDriver&)>& check) {
        saved.PlayFromFirstFrame([&](GameDriver& game) {
            game.StartGame();
            game.Wait(0.5);
            EXPECT_EQ(Player().userDataInfo.pass.currentBattlePassSeason, Seasons::Current());
            check(game);
        });
    };
    play([](GameDriver&) {
        EXPECT_FALSE(ChurnManager::IsActive());
        for (const PlayerInfoStatic* card : Inventory::Instance()->playerInfoStatic)
            if (card->id != 20) Inventory::Instance()->AddCards(*card, 1);
    });
    saved.now += 10 * engine::Clock::ticksPerDay;
    play([](GameDriver&) { EXPECT_FALSE(ChurnManager::IsActive()) << "one season doesn't count as an absence"; });
    saved.now += 62 * engine::Clock::ticksPerDay;
    play([](GameDriver&) {
        EXPECT_EQ(UnownedDraws("Rare", Chests::ChestOrigin::ChestSlot), 40);
        EXPECT_LT(UnownedDraws("Rare", Chests::ChestOrigin::Unassigned), 40);
        EXPECT_FALSE(ChurnManager::GrantUnownedCard(Chests::ChestOrigin::ChestSlot, "Legendary"));
    });
    saved.now += 2 * engine::Clock::ticksPerDay;
    play([](GameDriver& game) {
        EXPECT_TRUE(ChurnManager::IsActive());
        OpenMenuOnDay(game, 2);
        EXPECT_FALSE(ChurnManager::IsActive());
    });
}

TEST(Churn, DealEndsWithItsGoalAndPauses) {
    GameDriver game;
    game.StartGame();
    Player().SetTotalTrophyAmount(100);
    SROptions::Press("FireChurn");
    SROptions::Press("FireChurnPayer");
    game.PlayFrames(3);
    EXPECT_TRUE(ChurnManager::DailyDealPayerActive());
    Inventory::Instance()->AddCards(*Inventory::Instance()->GetPlayerInfoStatic(23), 1);
    EXPECT_FALSE(ChurnManager::DailyDealPayerActive()) << "the player has found a legendary card";

    for (int deal = 0; deal < 3; ++deal) {
        EXPECT_TRUE(ChurnManager::DailyDealActive());
        ChurnManager::CheckChurnEndCases(EndCase::DailyDeal);
    }
    EXPECT_FALSE(ChurnManager::IsActive());
    OpenMenuOnDay(game, 13);
    EXPECT_FALSE(ChurnManager::IsActive());
    OpenMenuOnDay(game, 15);
    EXPECT_TRUE(ChurnManager::DailyDealActive());
    EXPECT_FALSE(ChurnManager::DailyDealPayerActive());
}

TEST(Churn, ContentCheckRejectsWrongNames) {
    const ChurnCatalog catalog{{{.startCase = "firechurn",
                                 .minTrophies = 2,
                                 .maxTrophies = 1,
                                 .cardOrigins = {"Any", "Attic"},
                                 .cardRarities = {"rare"},
                                 .endCases = {"DailyDeal", "Never"}}}};
    CatalogCheck check;
    catalog.Audit(check);
    EXPECT_EQ(check.mistakes.size(), 5u);
}

} // namespace
