#include "game/battle/match/stakes/ChestCycle.h"

#include "game/persistence/record/UserData.h"
#include "game/progression/chests/ChestSaveContainer.h"

using Chests::ChestType;

// 1 silver, 2 gold, 10 giant, 11 magical, 12 legendary, 100 a newcomer's chest, which opens within seconds.
// clang-format off
static constexpr int chestCycleEpic[] = {
    100, 100, 100, 100, 1, 1, 1, 11, 1, 1, 2, 1, 1, 1, 12, 1, 1, 2, 1, 1, 11, 1,
    1, 1, 2, 1, 1, 11, 1, 1, 1, 2, 1, 1, 10, 1, 1, 1, 2, 1, 1, 11, 1, 1,
    2, 1, 1, 1, 2, 1, 1, 11, 1, 1, 1, 2, 1, 1, 2, 1, 1, 1, 10, 1, 1, 1,
    2, 1, 1, 2, 1, 1, 1, 11, 1, 1, 1, 2, 1, 1, 2, 1, 1, 1, 11, 1, 1, 1,
    2, 1, 1, 2, 1, 1, 1, 10, 1, 1, 1, 2, 1, 1, 2, 1, 1, 1, 11, 1, 1, 1,
    2, 1, 1, 2, 1, 1, 1, 11, 1, 1, 1, 2, 1, 1, 2, 1, 1, 1, 10, 1, 1, 1,
    2, 1, 1, 2, 1, 1, 1, 11, 1, 1, 1, 2, 1, 1, 2, 1, 1, 1, 2, 1, 1, 2,
};
// clang-format on
static constexpr int newcomersChests = 4; // the cycle leaves them out when it starts again

static int InCycle(int position) {
    return position < 0 || position >= std::ssize(chestCycleEpic) ? newcomersChests : position;
}

std::function<bool(ChestType, int)> ChestCycle::putIntoSlot = [](ChestType type, int arenaId) {
    ChestSaveContainer& slots = *ChestSaveContainer::Instance();
    return slots.CanClaimMoreChests() &&
           slots.AddChestToChestSlot(ChestSaveContainer::CreateChestSlotInfo(type, arenaId));
};

ChestType ChestCycle::Upcoming(int later) {
    int position = InCycle(UserData::Instance()->CurrentChest());
    for (int i = 0; i < later; ++i) position = InCycle(position + 1);
    return ChestType{chestCycleEpic[position]};
}

ChestCycle::Grant ChestCycle::DetermineAndGrantReward(int arenaId) {
    const auto chosen = overrideChest ? overrideChest(UserData::Instance()->CurrentChest()) : std::nullopt;
    const ChestType due = chosen.value_or(Upcoming());
    if (!putIntoSlot(due, arenaId)) return {.slotsFull = true};
    UserData& player = *UserData::Instance();
    player.SetCurrentChest(InCycle(player.CurrentChest()) + 1);
    return {.chestType = due};
}
