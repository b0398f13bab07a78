#pragma once

#include "game/cards/chests/ChestType.h"

struct ChestSlotInfo;

/// What analytics hear of chests. Prices are gems.
namespace Report {

void ChestWon(Chests::ChestType type, int arena);
void ChestBought(Chests::ChestType type, int arena, int price, bool isDailyDeal);
void ChestSpedUp(Chests::ChestType type, int arena, int price);
void ChestUnaffordable(Chests::ChestType type);
/// Tells of the first countdown of a run that is longer than its chest takes.
void CheckChestTimer(const ChestSlotInfo& slot);

} // namespace Report
