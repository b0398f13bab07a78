/*
 * Finds chests in the catalog, decides whether they can be sold, and hands their contents to the
 * player. A purchase looks the chest up again, checks it, takes the gems and then uses the same
 * opening as chests from other sources. The opening draws the cards, adds tickets and cosmetics,
 * updates the counters, requests an upload and finally tells the listeners. A second catalog holds
 * switches that limit which rarities are drawn.
 */
#include "game/progression/chests/Chests.h"

#include "game/cards/catalog/RarityInfo.h"
#include "game/cards/inventory/Inventory.h"
#include "game/core/Constants.h"
#include "game/core/bundles/Catalog.h"
#include "game/cosmetics/CosmeticReports.h"
#include "game/economy/Price.h"
#include "game/economy/Rewards.h"
#include "game/goods/RewardKind.h"
#include "game/persistence/files/FileSave.h"
#include "game/persistence/prefs/NbPrefs.h"
#include "game/persistence/record/UserData.h"
#include "game/progression/chests/ChestReports.h"
#include "game/stats/GameStatTracker.h"

#include <algorithm>
#include <ranges>

namespace {

struct ChestsData {
    std::vector<ChestInfo> chestsData;
    GoalChestInfo goalChestData;
    DailyDealInfo dailyDealData;

    void Describe(engine::Fields& f) {
        f("chestsData", chestsData)("goalChestData", goalChestData)("dailyDealData", dailyDealData);
        if (!f.Reading()) return;
        if (goalChestData.chestName.empty()) goalChestData.chestName = "Goal Chest";
        // A target of 0 or less would break the division of tickets by the target in `GoalChests`,
        // so everything but the name falls back to the constants.
        if (goalChestData.chestTarget <= 0)
            goalChestData = {goalChestData.chestName, Constants::goalChestTarget, Constants::hoursToOpenGoal};
    }
    void Check(CatalogCheck& check) const { check.That(!chestsData.empty(), "there are no chests"); }
    /// A published catalog needs every type of chest that the shipped one has, because players may have unopened ones.
    void Check(CatalogCheck& check, const ChestsData& shipped) const {
        for (const ChestInfo& chest : shipped.chestsData)
            check.That(std::ranges::count(chestsData, chest.chestType, &ChestInfo::chestType) > 0,
                       "there is no chest of kind {}", static_cast<int>(chest.chestType));
    }
};

Catalog<ChestsData> chestCatalog("data/chestsNew", &AssetManager::LoadChestData);

const ChestsData& Data() { return chestCatalog.Get(); }

/// Operators can stop chests from drawing cards of a rarity.
struct CardRarity {
    int All = 0, Common = 0, Rare = 0, Epic = 0, Legendary = 0;
    void Describe(engine::Fields& f) {
        f("Common", Common)("Rare", Rare)("Epic", Epic)("Legendary", Legendary)("All", All);
    }
};
struct RarityData {
    CardRarity cardsRarity;
    void Describe(engine::Fields& f) { f("cardsRarity", cardsRarity); }
};

Catalog<RarityData> rarityCatalog("data/Rarity", &AssetManager::LoadRarityData);

// Combines the rarities whose switch is 1 into one set of bits. `All` wins over the others; with
// `Common` and `Epic` at 1 the result has just those two bits, and with nothing at 1 it is 0. The
// array has to stay in the order of `RarityInfo::Order()`.
int TypesOfCards() {
    const CardRarity& on = rarityCatalog.Get().cardsRarity;
    if (on.All == 1) return static_cast<int>(CardType::All);
    const int switches[] = {on.Common, on.Rare, on.Epic, on.Legendary};
    int types = 0;
    for (const RarityInfo& rarity : RarityInfo::all)
        if (switches[rarity.Order()] == 1) types |= static_cast<int>(rarity.type);
    return types;
}

Goods CosmeticsOf(const ChestInfo& chest) {
    Goods goods;
    for (const int emote : chest.CurrentEmotes()) goods.push_back(RewardLine::Emote(emote));
    for (const int avatar : chest.CurrentAvatars()) goods.push_back(RewardLine::Avatar(avatar));
    return goods;
}

// A counter rather than a flag, so that when two `SkipChestOpening` objects overlap, the end of
// one doesn't cancel the other.
int skipsOfOpening = 0;

} // namespace

// ---------------------------------------------------------------- the catalog

const ChestInfo* Chests::GetChestInfo(ChestType type, int arenaId) {
    // `last` moves along the chests of the type until the arena matches. With entries for arenas
    // 1, 2 and 3, arena 2 gives the second entry and arena 9 the third.
    const ChestInfo* last = nullptr;
    for (const ChestInfo& chest : Data().chestsData) {
        if (chest.chestType != type) continue;
        last = &chest;
        if (chest.arena == arenaId) break;
    }
    return last;
}

const ChestInfo* Chests::GetChestInfo(ChestType type) {
    const auto first = std::ranges::find(Data().chestsData, type, &ChestInfo::chestType);
    return first != Data().chestsData.end() ? &*first : nullptr;
}

bool Chests::IsKnown(const ChestInfo& chest) {
    const auto hasCard = [](int id) { return Inventory::Instance()->GetPlayerInfoStatic(id) != nullptr; };
    const auto specials = chest.SpecialGrants();
    // Each special card has to exist, but one known card among the allowed ones is enough, and an
    // empty list of them passes.
    return !engine::NameOf(chest.chestType).empty() && std::ranges::all_of(specials | std::views::keys, hasCard) &&
           (chest.allowedCards.empty() || std::ranges::any_of(chest.allowedCards, hasCard)) &&
           std::ranges::all_of(CosmeticsOf(chest), &RewardKind::CanGive);
}

const GoalChestInfo& Chests::GetGoalChestInfo() { return Data().goalChestData; }

const DailyDealInfo& Chests::GetDailyDealInfo() { return Data().dailyDealData; }

// ---------------------------------------------------------------- opening

Chests::SkipChestOpening::SkipChestOpening() { ++skipsOfOpening; }
Chests::SkipChestOpening::~SkipChestOpening() { --skipsOfOpening; }

ChestContent Chests::OpenChest(ChestInfo chest, int arenaId, bool giveGems, ChestOrigin origin,
                               const std::string& originSuffix, int times) {
    OnOpening();
    ChestContent content =
        Inventory::Instance()->AddCardsAtRandom(chest, giveGems, arenaId, TypesOfCards(), origin, originSuffix, times);
    UserData& player = *UserData::Instance();
    Goods extras{RewardLine::Tickets(std::max(chest.eventTickets, 0))};
    extras.Add(CosmeticsOf(chest));
    // Drops the extras that this game can't give, so that the others still reach the player.
    std::erase_if(extras, std::not_fn(&RewardKind::CanGive));
    // If the grant returns no value, the loop runs over an empty list and the opening goes on with
    // the cards alone.
    for (const RewardLine& given : Rewards::GrantSilently(extras, origin).value_or(Goods())) {
        content.goods.push_back(given);
        if (given.Is("Emote")) Report::EmoteBought(chest.shopPrice, given.Id());
    }
    player.SetTotalChests(player.TotalChests() + times);
    // `GoalChests::Redeem` reports its chests itself, together with their number.
    if (origin != ChestOrigin::GoalChest) GameStatTracker::OpenChest(static_cast<int>(chest.chestType));
    FileSave::RequestUploadOfAll();

    // Listeners come last, when the contents and counters are final. `chest` is moved from here
    // and must not be read afterwards.
    OnOpened({std::move(chest), content, times > 1 || skipsOfOpening > 0 || NbPrefs::GetInt("SkipChestOpening") == 1});
    return content;
}

bool Chests::PurchaseChest(const ChestInfo& offered, int price, bool isDailyDeal) {
    const ChestInfo* chest = GetChestInfo(offered.chestType, offered.arena);
    UserData& player = *UserData::Instance();
    // `Pay` stands last, so that a chest that fails the other checks costs nothing.
    if (chest == nullptr || !IsKnown(*chest) || !Pay(Price::Gems(price))) return false;
    Report::ChestBought(chest->chestType, player.Arena(), price, isDailyDeal);
    OpenChest(*chest, player.Arena(), false, isDailyDeal ? ChestOrigin::DailyDeal : ChestOrigin::Shop);
    return true;
}
