#include "game/shop/deals/DailyPlayerDynamic.h"

#include "game/cards/catalog/RarityInfo.h"
#include "game/cards/pools/CardPools.h"
#include "game/persistence/record/UserData.h"
#include "game/progression/chests/Chests.h"

namespace {

// The default amounts and prices of deals. Cards are ordered by rarity, common ones first.
constexpr int defaultCopies[] = {20, 10, 4, 1};
/// Epic cards are priced per copy. The other prices are for all copies together.
constexpr int defaultCardPrices[] = {200, 1000, 1000, 40000};
constexpr int defaultLegendaryChestGems = 500, defaultGiftGems = 4, defaultGiftCoins = 100;

int UsualCopiesOf(const std::string& rarity) {
    const DailyDealInfo& info = Chests::GetDailyDealInfo();
    const int published[] = {info.commonPayout, info.rarePayout, info.epicPayout, info.legendaryPayout};
    return (info.commonPayout != 0 ? published : defaultCopies)[RarityInfo::Of(rarity).Order()];
}

/// Returns false if the chest promises a new card of a rarity, but the player has all that it can contain.
bool HasNewCardsForPlayer(const ChestInfo& chest) {
    const CardPool* pool = CardPools::GetPool(chest.cardPool);
    return std::ranges::all_of(RarityInfo::all, [&](const RarityInfo& rarity) {
        return chest.cards[rarity.Order()].newCards < 1 ||
               (pool != nullptr && !pool->Candidates(rarity.word, true).empty());
    });
}

} // namespace

bool DailyPlayerDynamic::IsCard() const { return RarityInfo::IsRarity(playerClass); }

std::optional<Chests::ChestType> DailyPlayerDynamic::ChestType() const {
    if (playerClass == "Chest") return Chests::ChestType::SilverChest;
    if (playerClass == "LegendaryChest") return Chests::ChestType::LegendaryChest;
    if (playerClass == "NewLegendaryChest") return Chests::ChestType::NewLegendaryChest;
    return std::nullopt;
}

bool DailyPlayerDynamic::CanBeSold() const {
    if (!ChestType()) return true;
    const ChestInfo* chest = Chests::GetChestInfo(*ChestType(), UserData::Instance()->Arena());
    return chest != nullptr && Chests::IsKnown(*chest) && HasNewCardsForPlayer(*chest);
}

bool DailyPlayerDynamic::IsOpen() const {
    return IsGift() ? purchasedCount < maxFreeClaims : !IsLocked() && !purchased;
}

Price DailyPlayerDynamic::NextPrice() const {
    if (IsGift()) return purchasedCount == 0 ? Price::Free() : Price::Ad();
    if (ChestType()) {
        if (generatedFromJson && price >= 0) return Price::Gems(price);
        return Price::Gems(playerClass == "Chest" ? 0 : defaultLegendaryChestGems);
    }
    const int usual =
        defaultCardPrices[RarityInfo::Of(playerClass).Order()] * (playerClass == "Epic" ? Line().amount : 1);
    const int amount = generatedFromJson ? std::max(price, 0) : usual;
    return isGems ? Price::Gems(amount) : Price::Coins(amount);
}

RewardLine DailyPlayerDynamic::Line() const {
    if (const auto chest = ChestType())
        return RewardLine::Chest(std::string(engine::NameOf(*chest)), UserData::Instance()->Arena());
    if (playerClass == "Gems") return RewardLine::Gems(payout > 0 ? payout : defaultGiftGems);
    if (playerClass == "Coins") return RewardLine::Coins(payout > 0 ? payout : defaultGiftCoins);
    return RewardLine::Card(id, payout > 0 ? payout : UsualCopiesOf(playerClass));
}

void DailyPlayerDynamic::UpdatePurchase() {
    purchased = true;
    ++purchasedCount;
}

void DailyPlayerDynamic::Describe(engine::Fields& f) {
    f("id", id)("playerClass", playerClass)("purchased", purchased)("payout", payout)("price", price);
    f("isGems", isGems)("generatedFromJson", generatedFromJson)("purchasedCount", purchasedCount);
}

void DailyDealsDynamicCatalog::Describe(engine::Fields& f) {
    f("startTime", startTime)("playerDynamic", playerDynamic);
}
