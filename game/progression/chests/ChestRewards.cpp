#include "game/cards/inventory/Inventory.h"
#include "game/economy/Rewards.h"
#include "game/progression/chests/Chests.h"

namespace {

Rewards::Give Chest(const RewardLine& line, RewardSource source) {
    const auto type = Chests::ParseChestType(line.rewardId);
    const ChestInfo* chest = type ? Chests::GetChestInfo(*type, line.rewardArena) : nullptr;
    if (chest == nullptr) return {};
    return [opened = *chest, source](GrantedReward& granted) mutable {
        if (!granted.line.cardPool.empty()) opened.cardPool = granted.line.cardPool;
        const ChestContent content = Chests::OpenChest(opened, granted.line.rewardArena, true, source);
        granted.coins = content.coins;
        granted.gems = content.gems;
    };
}

const bool given = [] {
    Rewards::AddType("Chest", &Chest);
    return true;
}();

} // namespace
