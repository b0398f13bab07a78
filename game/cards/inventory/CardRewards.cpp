// Cards as rewards: a certain card by its id, or a random one of a rarity.

#include "game/cards/catalog/RarityInfo.h"
#include "game/cards/inventory/Inventory.h"
#include "game/goods/RewardKind.h"

namespace {

// Chooses the card now and keeps it in the returned function, so a random card is drawn once and
// stays the same until it is given. Returns an empty function if the id stands for no card or the
// amount isn't positive.
RewardKind::Give PrepareCard(const RewardLine& line, RewardSource) {
    const PlayerInfoStatic* card = Inventory::Instance()->ParseCardRewardID(line.rewardId, line.cardPool);
    if (card == nullptr || line.amount <= 0) return {};
    return [card, copies = line.amount] {
        Inventory::Instance()->AddCards(*card, copies);
        return Goods{RewardLine::Card(card->id, copies)};
    };
}

RewardLook LookOfCard(const RewardLine& line) {
    // Indexed by RarityInfo::Order, so the entries must stay in that order, from common at 0 to
    // legendary at 3.
    constexpr RewardType byRarity[] = {RewardType::CommonCard, RewardType::RareCard, RewardType::EpicCard,
                                       RewardType::LegendaryCard};
    const PlayerInfoStatic* card = Inventory::Instance()->GetPlayerInfoStatic(line.Id());
    // If the reward names no certain card, its id is taken as a rarity, and the look shows that
    // rarity instead of a card.
    const RarityInfo& rarity = RarityInfo::Of(card != nullptr ? card->rarity : line.rewardId);
    return {.type = byRarity[rarity.Order()],
            .name = card != nullptr ? LocText::Final(card->Name()) : LocText(rarity.textTag),
            .icon = rarity.icon,
            .rarity = rarity.word};
}

const RegisteredReward registeredCardReward({.names = {"Card"}, .prepare = &PrepareCard, .look = &LookOfCard});

} // namespace
