#include "engine/core/Json.h"
#include "game/cards/catalog/RarityInfo.h"
#include "game/cards/chests/ChestInfo.h"
#include "game/cards/chests/FirstChest.h"
#include "game/cards/pools/CardPools.h"
#include "game/core/bundles/ContentBundle.h"
#include "game/core/bundles/LoadedBundles.h"
#include "game/goods/RewardKind.h"
#include "game/pass/catalog/BattlePassCatalog.h"
#include "game/progression/arenas/catalog/TrophyRewardCatalog.h"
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

TEST_F(GrantsTest, RewardNamesCardOrRarity) {
    EXPECT_EQ(inventory->ParseCardRewardID("12"), &Card(12));
    ASSERT_NE(inventory->ParseCardRewardID("Epic"), nullptr);
    EXPECT_EQ(inventory->ParseCardRewardID("Epic")->rarity, "Epic");
    EXPECT_EQ(inventory->ParseCardRewardID("Banana"), nullptr);
    EXPECT_EQ(inventory->ParseCardRewardID("1000"), nullptr);
}

TEST_F(GrantsTest, RewardsReachCollection) {
    const auto copies = [&] {
        int sum = 0;
        for (const PlayerInfoStatic* card : inventory->playerInfoStatic) sum += card->CardCount() + !card->IsLocked();
        return sum;
    };
    GrantedReward last{};
    UserData::OnRewardGranted.Subscribe(
        user, std::function<void(const GrantedReward&)>([&](const auto& granted) { last = granted; }));
    const int before = copies(), coins = user->FreemiumCurrency();
    ASSERT_TRUE(user->AddReward({"Card", 3, "12"}, RewardSource::TrophyRoad));
    EXPECT_EQ(last.goods.at(0).Id(), 12);
    ASSERT_TRUE(user->AddReward({"Card", 2, "Epic"}, RewardSource::TrophyRoad));
    EXPECT_EQ(Card(last.goods.at(0).Id()).rarity, "Epic");
    EXPECT_EQ(copies(), before + 5);
    ASSERT_TRUE(user->AddReward({"Chest", 1, "GoldChest"}, RewardSource::TrophyRoad));
    EXPECT_GE(copies(), before + 5 + 28);
    EXPECT_EQ(user->FreemiumCurrency(), coins + last.goods.Coins());
    EXPECT_GE(last.goods.Coins(), 120);
    EXPECT_EQ(last.goods.AmountOf("Card"), copies() - before - 5) << "a chest lists its cards";
    for (const RewardLine& impossible :
         {RewardLine{"Card", 1, "1000"}, {"Card", 1, "Banana"}, {"Chest", 1, "Bucket"}}) {
        game.ExpectError("A reward can't be given");
        EXPECT_FALSE(user->AddReward(impossible, RewardSource::TrophyRoad));
    }
}

TEST_F(GrantsTest, CatalogRewardsCanBeGiven) {
    for (const TrophyRewardInfo& reward : TrophyRewardCatalog::Current().rewards)
        EXPECT_TRUE(RewardKind::Prepare(reward, RewardSource::TrophyRoad)) << reward.trophy;
    EXPECT_GT(TrophyRewardCatalog::Current().rewards.size(), 30u);
    AssetManager::LoadAssetBundle("battlepass");
    for (int month = 1; month <= 12; ++month) {
        const auto text = AssetManager::LoadBattlePassRewardData(month);
        ASSERT_TRUE(text) << month;
        const auto pass = engine::FromJson<BattlePassCatalog>(*text);
        EXPECT_EQ(pass.TierCount(), 30);
        for (const BattlePassRewardInfo& reward : pass.rewards)
            EXPECT_TRUE(RewardKind::Prepare(reward, RewardSource::BattlePass)) << month << ", tier " << reward.tier;
    }
}

TEST_F(GrantsTest, ChestSplitsCopiesIntoChunks) {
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

TEST_F(GrantsTest, FirstChestHasNoExtraCommonCard) {
    ChestInfo chest;
    for (const int rarity : {0, 1}) chest.cards[rarity] = {.guaranteed = 2, .chunks = 1, .extraCardChance = 1};
    EXPECT_EQ(Copies(inventory->AddCardsAtRandom(chest, false, 0, 15, ChestOrigin::Shop)), 6);
    const auto usual = std::exchange(FirstChest::isOpening, [] { return true; });
    EXPECT_EQ(Copies(inventory->AddCardsAtRandom(chest, false, 0, 15, ChestOrigin::Shop)), 5);
    FirstChest::isOpening = usual;
}

TEST_F(GrantsTest, PromisedCardsReplaceDrawnOnes) {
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
    EXPECT_EQ(first.cards.back().first, &promised) << "the promised card must be revealed last";
    EXPECT_EQ(user->FreemiumCurrency(), coins + 15);
    EXPECT_EQ(user->PremiumCurrency(), gems + 2);

    const auto second = inventory->AddCardsAtRandom(chest, false, 0, 15, ChestOrigin::Shop);
    EXPECT_EQ(Copies(second), 3 + 5) << "the promise was for one opening only";
    EXPECT_EQ(second.coins, 10);
    EXPECT_EQ(Copies(inventory->AddCardsAtRandom(chest, false, 0, 15, ChestOrigin::GoalChest, {}, 3)), 3 * (3 + 5));
}

TEST_F(GrantsTest, PoolsDrawOnlyObtainableCards) {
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

TEST_F(GrantsTest, PoolsFollowNewContent) {
    ASSERT_EQ(CardPools::GetPool("")->name, "BasicCardPool");
    LoadedBundles::Add("data", ContentBundle::Open(ContentBundle::Pack(
                                   "data", {{"cardPools.json", R"({"pools": [{"name": "Spring"}]})"}})));
    AssetManager::onAssetBundlesLoaded();
    EXPECT_EQ(CardPools::GetPool("")->name, "Spring");
}

TEST_F(GrantsTest, UnownedCardsComeFirst) {
    user->SetArena(10); // the first arenas have only a few rare cards
    const CardPool* pool = CardPools::GetPool("");
    const auto all = CardPools::GetCardsFromPoolByRarity(pool, "Rare", 1000, {});
    ASSERT_GE(all.size(), 2u);
    for (std::size_t i = 1; i < all.size(); ++i) inventory->AddCards(*all[i], 1);
    const auto drawn = CardPools::GetCardsFromPoolByRarity(pool, "Rare", 2, {.unownedOnly = true});
    ASSERT_EQ(drawn.size(), 2u);
    EXPECT_EQ(drawn[0], all[0]);
    EXPECT_NE(drawn[1], all[0]);
    ChestInfo chest;
    chest.cards[1] = {.chunks = 1, .newCards = 1};
    EXPECT_EQ(inventory->AddCardsAtRandom(chest, false, 0, 15, ChestOrigin::Shop).newCards, std::vector{all[0]->id});
}

TEST_F(GrantsTest, CardsWithoutWeightAreNeverDrawn) {
    CardPool pool{.name = "Narrow", .defaultWeight = 0, .cards = {{.infoStaticId = 0, .weight = 1}}};
    EXPECT_EQ(CardPools::GetCardsFromPoolByRarity(&pool, "Common", 3, {}), std::vector{&Card(0)});
    EXPECT_TRUE(CardPools::GetCardsFromPoolByRarity(&pool, "Rare", 3, {}).empty());
}
