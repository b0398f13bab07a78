#pragma once

#include "game/cards/chests/ChestType.h"

struct ChestSlotInfo;

/// Reports events with chests to analytics. Prices are in gems.
namespace Report {

void ChestWon(Chests::ChestType type, int arena);
void ChestBought(Chests::ChestType type, int arena, int price, bool isDailyDeal);
void ChestSpedUp(Chests::ChestType type, int arena, int price);
void ChestUnaffordable(Chests::ChestType type);
/// Reports the first countdown in this run of the game that has more time left than its chest needs.
void CheckChestTimer(const ChestSlotInfo& slot);

} // namespace Report
