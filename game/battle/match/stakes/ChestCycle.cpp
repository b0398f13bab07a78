#include "game/battle/match/stakes/ChestCycle.h"

#include "game/persistence/record/UserData.h"

// 1 silver, 2 gold, 10 giant, 11 magical, 12 legendary, 100 a newcomer's, which opens at once.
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
static constexpr int newcomersChests = 4; // they don't come round again

ChestCycle::Grant ChestCycle::DetermineAndGrantReward(int arenaId) {
    if (!putIntoSlot) return {};
    UserData& player = *UserData::Instance();
    int next = player.CurrentChest();
    if (next < 0 || next >= std::ssize(chestCycleEpic)) next = newcomersChests;
    if (!putIntoSlot(chestCycleEpic[next], arenaId)) return {.slotsFull = true};
    player.SetCurrentChest(next + 1);
    return {.chestType = chestCycleEpic[next]};
}
