#include "game/cards/catalog/RarityInfo.h"
#include "game/cards/pools/CardPools.h"
#include "game/progression/chests/ChestInfo.h"
#include "tests/cards/Collection.h"

#include <numeric>

using GrantsTest = Collection;
using Chests::ChestOrigin;

namespace {
int Copies(const ChestContent& content) {
    return std::accumulate(content.cards.begin(), content.cards.end(), 0,
                           [](int sum, const auto& entry) { return sum + entry.second; });
}
} // namespace

TEST_F(GrantsTest, RewardsNameACardOrARarity) {
    EXPECT_EQ(inventory->ParseCardRewardID("12"), &Card(12));
    ASSERT_NE(inventory->ParseCardRewardID("Epic"), nullptr);
    EXPECT_EQ(inventory->ParseCardRewardID("Epic")->rarity, "Epic");
    EXPECT_EQ(inventory->ParseCardRewardID("Banana"), nullptr);
    EXPECT_EQ(inventory->ParseCardRewardID("1000"), nullptr);
}

TEST_F(GrantsTest, AChestSpreadsItsCopiesOverItsChunks) {
    ChestInfo chest;
    chest.cards[1] = {.guaranteed = 5, .chunks = 2};
    const auto content = inventory->AddCardsAtRandom(chest, false, 0, 15, ChestOrigin::Shop);
    ASSERT_LE(content.cards.size(), 2u); // one card may be drawn twice
    EXPECT_EQ(Copies(content), 5);
    for (const auto& [card, copies] : content.cards) {
        EXPECT_EQ(card->rarity, "Rare");
        EXPECT_FALSE(card->IsLocked());
    }
}

TEST_F(GrantsTest, PromisedCardsTakeThePlaceOfDrawnOnes) {
    const PlayerInfoStatic& promised = LockedCard("Rare");
    ChestInfo chest;
    chest.goldMin = 10, chest.goldMax = 11, chest.bonusGold = 5, chest.bonusGems = 2;
    chest.cards[0] = {.guaranteed = 3, .chunks = 3};
    chest.cards[1] = {.guaranteed = 5, .chunks = 1};
    chest.specialCardGrantId = {promised.id, -1, 0};
    chest.specialCardGrantQuantity = {3, 4, 0};
    const int coins = user->FreemiumCurrency(), gems = user->PremiumCurrency();

    const auto first = inventory->AddCardsAtRandom(chest, false, 0, 15, ChestOrigin::Shop);
    EXPECT_EQ(Copies(first), 3 + 5);
    EXPECT_EQ(first.cards.back().first, &promised) << "the reveal ends with it";
    EXPECT_EQ(user->FreemiumCurrency(), coins + 15);
    EXPECT_EQ(user->PremiumCurrency(), gems + 2);

    const auto second = inventory->AddCardsAtRandom(chest, false, 0, 15, ChestOrigin::Shop);
    EXPECT_EQ(Copies(second), 3 + 5) << "the correction was for one opening";
    EXPECT_EQ(second.coins, 10);
}

TEST_F(GrantsTest, PoolsDrawWhatThePlayerMayFind) {
    const CardPool* pool = CardPools::GetPool("basiccardpool");
    ASSERT_EQ(pool->name, "BasicCardPool");
    for (const RarityInfo& rarity : RarityInfo::all) {
        std::vector<int> used;
        const auto drawn = CardPools::GetCardsFromPoolByRarity(pool, rarity.word, 1000, {.existingUsedCards = &used});
        EXPECT_FALSE(drawn.empty()) << rarity.word;
        EXPECT_EQ(std::set(used.begin(), used.end()).size(), drawn.size());
        for (const PlayerInfoStatic* card : drawn) {
            EXPECT_EQ(card->rarity, rarity.word);
            EXPECT_EQ(card->Arena(), 0) << card->name;
        }
    }
    user->SetArena(3);
    const auto later = CardPools::GetCardsFromPoolByRarity(pool, "Common", 1000, {});
    EXPECT_TRUE(std::any_of(later.begin(), later.end(), [](auto* card) { return card->Arena() == 3; }));
}

TEST_F(GrantsTest, UnownedCardsComeFirstAndOwnedOnesFillUp) {
    const CardPool* pool = CardPools::GetPool("");
    const auto all = CardPools::GetCardsFromPoolByRarity(pool, "Rare", 1000, {});
    ASSERT_GE(all.size(), 2u);
    for (std::size_t i = 1; i < all.size(); ++i) inventory->AddCards(*all[i], 1);
    const auto drawn = CardPools::GetCardsFromPoolByRarity(pool, "Rare", 2, {.unownedOnly = true});
    ASSERT_EQ(drawn.size(), 2u);
    EXPECT_EQ(drawn[0], all[0]);
    EXPECT_NE(drawn[1], all[0]);
}

TEST_F(GrantsTest, CardsOfNoWeightAreNeverDrawn) {
    CardPool pool{.name = "Narrow", .defaultWeight = 0, .cards = {{.infoStaticId = 0, .weight = 1}}};
    EXPECT_EQ(CardPools::GetCardsFromPoolByRarity(&pool, "Common", 3, {}), std::vector{&Card(0)});
    EXPECT_TRUE(CardPools::GetCardsFromPoolByRarity(&pool, "Rare", 3, {}).empty());
}
