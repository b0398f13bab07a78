#include "game/cards/catalog/RarityInfo.h"
#include "game/core/settings/Experiments.h"
#include "game/core/settings/RemoteSettings.h"
#include "tests/cards/Collection.h"

using UpgradesTest = Collection;

TEST_F(UpgradesTest, StepTakesCoinsAndCopies) {
    const PlayerInfoStatic& card = Card(0); // common: 2 copies and 5 coins, then 4 and 20
    inventory->AddCards(card, 5);
    user->SetFreemiumCurrency(24);
    EXPECT_EQ(inventory->UpgradeableCards(), std::vector{&card});

    ASSERT_TRUE(inventory->UpgradePlayer(card));
    EXPECT_EQ(card.Level(), 1);
    EXPECT_EQ(card.CardCount(), 3);
    EXPECT_EQ(user->FreemiumCurrency(), 19);
    EXPECT_EQ(user->ExperiencePoints(), 10);
    EXPECT_TRUE(inventory->UpgradeableCards().empty());

    EXPECT_FALSE(inventory->UpgradePlayer(card)) << "a copy is missing";
    inventory->AddCards(card, 1);
    EXPECT_FALSE(inventory->UpgradePlayer(card)) << "a coin is missing";
    EXPECT_EQ(card.Level(), 1);
    EXPECT_EQ(card.CardCount(), 4);
    EXPECT_EQ(user->FreemiumCurrency(), 19);
}

TEST_F(UpgradesTest, RaritiesEndAtSameDisplayedLevel) {
    std::set<int> topLevels;
    for (const RarityInfo& rarity : RarityInfo::all) {
        const PlayerInfoStatic& card = LockedCard(rarity.word);
        inventory->AddCards(card, 1'000'000, 99);
        EXPECT_TRUE(card.IsMaxLevel());
        EXPECT_FALSE(card.IsUpgradeable()) << "copies don't help at the top";
        topLevels.insert(card.DisplayLevel());
    }
    EXPECT_EQ(topLevels.size(), 1u);
}

TEST_F(UpgradesTest, UpgradeAllPricesEachLevel) {
    inventory->AddCards(Card(0), 16); // pays three steps: 5 + 20 + 50 coins
    inventory->AddCards(Card(1), 2);  // one step: 5 coins
    EXPECT_EQ(inventory->totalUpgrades, 4);
    EXPECT_EQ(inventory->totalUpgradeCost, 80);
    EXPECT_EQ(inventory->totalUpgradeXP, 4 * 10);

    user->SetFreemiumCurrency(60);
    const auto done = inventory->UpgradeAllPlayers(inventory->affordableUpgrades);
    EXPECT_EQ(done, (CardUpgrades::Plan{{&Card(0), 2}, {&Card(1), 1}}))
        << "upgrades that the coins don't pay for must wait";
    EXPECT_EQ(user->FreemiumCurrency(), 30);
    EXPECT_EQ(Card(0).CardCount(), 10);
    EXPECT_EQ(user->ExperiencePoints(), 30);
}

TEST_F(UpgradesTest, ExperimentPlansCheapestUpgradesFirst) {
    const ExperimentMapping experiment{.experiment = "A", .stringname = "onlyAffordableUpgrades"};
    Experiments::Apply({experiment}, [](const std::string&) { return "1"; });
    const PlayerInfoStatic& rare = LockedCard("Rare"); // 50 coins for the first step
    user->SetFreemiumCurrency(60);
    inventory->AddCards(rare, 3);
    inventory->AddCards(Card(0), 6);
    EXPECT_EQ(inventory->affordableUpgrades, (CardUpgrades::Plan{{&Card(0), 2}}));
    EXPECT_EQ(inventory->totalUpgradeCost, 25);
}
