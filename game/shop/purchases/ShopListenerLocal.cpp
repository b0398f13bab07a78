#include "game/shop/purchases/ShopListenerLocal.h"

#include "engine/core/Log.h"
#include "game/battle/match/stakes/CoopEntries.h"
#include "game/cosmetics/CosmeticReports.h"
#include "game/economy/Rewards.h"
#include "game/goods/RewardKind.h"
#include "game/pass/SeasonCheck.h"
#include "game/persistence/prefs/NbPrefs.h"
#include "game/persistence/record/UserData.h"
#include "game/progression/chests/Chests.h"
#include "game/shop/purchases/Order.h"
#include "game/shop/purchases/PurchaseRecords.h"
#include "game/shop/purchases/PurchaseReports.h"

namespace {

constexpr const char* legendaryChest = "SaleLegendaryChest";

const ChestInfo* ChestOfHisArena(const std::string& name) {
    const auto type = Chests::ParseChestType(name);
    return type ? Chests::GetChestInfo(*type, UserData::Instance()->Arena()) : nullptr;
}

ChestInfo WithBonusOf(const IAPItem& item, ChestInfo chest) {
    chest.bonusGems = item.premiumCurrency;
    chest.bonusGold = item.freemiumCurrency;
    if (!item.emotes.empty()) chest.bonusEmotes = item.emotes;
    if (!item.avatars.empty()) chest.bonusAvatars = item.avatars;
    return chest;
}

void UnlockPass(const IAPItem& item) {
    SeasonCheck::CheckSeasonEnd(); // an order that arrives after the month's end is for the new season
    UserData::Instance()->UnlockBattlePass(true);
    if (item.HasPlusTiers()) UserData::Instance()->UnlockPlusTiers();
    CoopEntries::IncreaseCoopCount(CoopEntries::Maximum());
}

bool GiveGoodsOf(const Order& order) {
    const IAPItem& item = order.item;
    if (!ShopListenerLocal::CanGrant(item)) return false;
    const ChestInfo* chest = ChestOfHisArena(item.chestId);

    Goods goods = chest != nullptr ? Goods() : item.LooseGoods();
    if (order.isDoubled) goods.push_back(RewardLine::Gems(item.premiumCurrency));
    const Goods promised = goods;
    if (item.IsStarterPack()) goods.push_back(RewardLine::Card(ShopListenerLocal::starterPackBonusCard, 1));
    // With a chest, a popup would lie over its opening.
    const bool opensChest = chest != nullptr || item.HasLegendaryGrant();
    const auto given = opensChest ? Rewards::GrantQuietly(goods, RewardSource::Shop)
                                  : Rewards::Grant(goods, RewardSource::Shop, "txtReceived");
    if (!given) return false;

    const int arena = UserData::Instance()->Arena();
    for (const RewardLine& line : *given)
        if (line.Is("Emote")) Report::EmoteBought(static_cast<int>(item.price), line.Id());
    if (chest != nullptr) Chests::OpenChest(WithBonusOf(item, *chest), arena, true, RewardSource::Shop);
    else Report::CurrencyBought(order, promised);
    if (item.IsStarterPack()) NbPrefs::SetString("purchasedStarterPack", "true");
    if (item.IsBattlePass()) UnlockPass(item);
    if (item.HasLegendaryGrant()) {
        Chests::OpenChest(*ChestOfHisArena(legendaryChest), arena, false, RewardSource::Shop);
        Report::LegendarySpecialBought();
    }
    return true;
}

} // namespace

bool ShopListenerLocal::CanGrant(const IAPItem& item) {
    if (item.productType != PType::Consumable) return true;
    const bool isKnown = (item.chestId.empty() || ChestOfHisArena(item.chestId) != nullptr) &&
                         (!item.HasLegendaryGrant() || ChestOfHisArena(legendaryChest) != nullptr) &&
                         std::ranges::all_of(item.LooseGoods(), &RewardKind::CanGive);
    if (!isKnown) engine::Log::Error("{} brings something unknown", item.ToString());
    return isKnown;
}

bool ShopListenerLocal::GrantPurchasedItems(Order& order) {
    const IAPItem& item = order.item;
    engine::Log::Info("Granting purchased item {}", item.ToString());
    const bool isRestored = item.productType == PType::NonConsumable && PurchaseRecords::HasPreviouslyPurchased(item);
    order.isDoubled = PurchaseRecords::CountsDouble(item);
    if (item.productType == PType::Consumable && !GiveGoodsOf(order)) return false;
    PurchaseRecords::AddPurchasedItem(item, order.record.orderId);
    if (!isRestored && !std::exchange(order.isReported, true)) Report::PurchaseGranted(order);
    return true;
}
