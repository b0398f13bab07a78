#include "game/cards/inventory/Inventory.h"
#include "game/economy/Rewards.h"

namespace {

/// A card by its id, or one of a rarity that is drawn before the claim is recorded.
Rewards::Give Card(const RewardLine& line, RewardSource) {
    const PlayerInfoStatic* card = Inventory::Instance()->ParseCardRewardID(line.rewardId, line.cardPool);
    if (card == nullptr || line.amount <= 0) return {};
    return [card](GrantedReward& granted) {
        granted.card = card->id;
        Inventory::Instance()->AddCards(*card, granted.line.amount);
    };
}

const bool given = [] {
    Rewards::AddType("Card", &Card);
    return true;
}();

} // namespace
