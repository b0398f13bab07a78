/*
 * Turns an item into the list of goods that its tiles show. `Of` gathers lines from the chest, the
 * loose goods and the special grants, then merges, filters and sorts them. `RankOf` supplies the
 * sort order, and `IsMinor` uses the same ranks, so both depend on the order of the values in
 * `RewardType`.
 */
#include "game/shop/sales/SaleContents.h"

#include "game/cards/catalog/RarityInfo.h"
#include "game/goods/RewardKind.h"
#include "game/persistence/record/UserData.h"
#include "game/progression/chests/Chests.h"
#include "game/shop/purchases/IAPItem.h"
#include "game/shop/purchases/ShopListenerLocal.h"

namespace {

// A specific card, with an id of 0 or more, ranks as a card grant. Other lines take the type of
// their look, or that of a default look if they have none.
RewardType RankOf(const RewardLine& line) {
    if (line.Is("Card") && line.Id() >= 0) return RewardType::CardGrant;
    return RewardLook::Of(line).value_or(RewardLook()).type;
}

/// Uses the smallest amounts of coins and gems that the chest can contain.
Goods ContentsOfChest(const ChestInfo& chest) {
    Goods goods{RewardLine::Coins(chest.goldMin), RewardLine::Gems(chest.gemMin),
                RewardLine::Tickets(chest.eventTickets)};
    for (const RarityInfo& rarity : RarityInfo::all)
        goods.push_back(RewardLine::RandomCard(rarity.word, chest.cards[rarity.Order()].guaranteed));
    for (const auto& [card, copies] : chest.SpecialGrants()) goods.push_back(RewardLine::Card(card, copies));
    return goods;
}

} // namespace

Goods SaleContents::Of(const IAPItem& item) {
    const int arena = UserData::Instance()->Arena();
    const auto type = Chests::ParseChestType(item.chestId);
    Goods goods;
    // An item without a known chest type, or without chest data for this arena, simply contributes
    // no chest lines.
    if (const ChestInfo* chest = type ? Chests::GetChestInfo(*type, arena) : nullptr) {
        goods = item.showChestAsItems ? ContentsOfChest(*chest) : Goods{RewardLine::Chest(item.chestId, arena)};
        // Added in both cases, because neither the chest's own line nor `ContentsOfChest` lists
        // emotes and avatars.
        for (const int emote : chest->emotes) goods.push_back(RewardLine::Emote(emote));
        for (const int avatar : chest->avatars) goods.push_back(RewardLine::Avatar(avatar));
    }
    goods.Add(item.LooseGoods());
    if (item.HasLegendaryGrant()) goods.push_back(RewardLine::RandomCard("Legendary", 1));
    if (item.IsStarterPack()) goods.push_back(RewardLine::Card(ShopListenerLocal::starterPackBonusCard, 1));

    goods = goods.Merged();
    // A chest with, say, 0 tickets or 0 guaranteed cards of a rarity still produced a line for
    // them. Those lines are dropped here.
    std::erase_if(goods, [](const RewardLine& line) { return line.amount < 1; });
    // Highest rank first. Lines of equal rank keep their order.
    std::ranges::stable_sort(goods, std::greater(), &RankOf);
    return goods;
}

bool SaleContents::IsMinor(const RewardLine& line) { return RankOf(line) <= RewardType::Gem; }
