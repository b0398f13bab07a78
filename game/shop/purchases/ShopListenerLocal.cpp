/*
 * Turns a store order into goods, records and reports. GrantPurchasedItems settles whether the
 * order counts double, then GiveGoodsOf grants a consumable's goods, unlocks the pass and opens
 * the chests. The purchase is recorded after that, so an order that can't be granted leaves no
 * record and can be tried again.
 */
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

void UnlockPass(const SoldItem& item) {
    SeasonCheck::CheckSeasonEnd(); // an order that arrives after the end of the month is for the new season
    UserData::Instance()->UnlockBattlePass(true);
    if (item.plusTiers > 0) UserData::Instance()->UnlockPlusTiers(item.plusTiers);
    CoopEntries::IncreaseCoopCount(CoopEntries::Maximum());
}

bool GiveGoodsOf(const Order& order) {
    const SoldItem& item = order.item;
    if (!item.CanBeGiven()) return false;
    const bool hasOwnChest = !item.chestId.empty();

    // A chest named by `chestId` already contains the loose goods as its bonus, so granting them
    // here too would give them twice.
    Goods goods = hasOwnChest ? Goods() : item.LooseGoods();
    if (order.isDoubled) goods.push_back(RewardLine::Gems(item.premiumCurrency));
    // Copied before the starter pack's card is added, so the currency report lacks that card but
    // includes the doubled gems.
    const Goods promised = goods;
    if (item.IsStarterPack()) goods.push_back(RewardLine::Card(ShopListenerLocal::starterPackBonusCard, 1));
    // If there is a chest, the goods are granted without a popup, which would cover its opening.
    const auto given = item.chests.empty() ? Rewards::Grant(goods, RewardSource::Shop, "txtReceived")
                                           : Rewards::GrantSilently(goods, RewardSource::Shop);
    // Everything below changes records or sends reports, so a refusal has to come before it.
    if (!given) return false;

    for (const RewardLine& line : *given)
        if (line.Is("Emote")) Report::EmoteBought(static_cast<int>(item.price), line.Id());
    if (!hasOwnChest) Report::CurrencyBought(order, promised);
    if (item.IsStarterPack()) NbPrefs::SetString("purchasedStarterPack", "true");
    if (item.IsBattlePass()) UnlockPass(item);
    for (const ChestInfo& chest : item.chests)
        Chests::OpenChest(chest, UserData::Instance()->Arena(), true, RewardSource::Shop);
    if (item.HasLegendaryGrant()) Report::LegendarySpecialBought();
    return true;
}

} // namespace

bool ShopListenerLocal::GrantPurchasedItems(Order& order) {
    const IAPItem& item = order.item;
    engine::Log::Info("Granting purchased item {}", item.ToString());
    // Has to be asked before AddPurchasedItem records this very purchase.
    const bool isRestored = item.productType == PType::NonConsumable && PurchaseRecords::HasPreviouslyPurchased(item);
    // Older versions didn't store what they had shown to the player.
    const bool isFromOlderVersion = order.record.developerPayload.empty();
    order.isDoubled = isFromOlderVersion ? PurchaseRecords::CountsDouble(item) : order.item.countsDouble;
    if (item.productType == PType::Consumable && !GiveGoodsOf(order)) return false;
    PurchaseRecords::AddPurchasedItem(item, order.record.orderId);
    // The exchange marks the order as reported and returns the old mark, so a second pass with the
    // same order sends nothing. A restored purchase stops at the first test and leaves the mark
    // alone.
    if (!isRestored && !std::exchange(order.isReported, true)) Report::PurchaseGranted(order);
    return true;
}
