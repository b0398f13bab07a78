#pragma once

#include "game/cards/chests/ChestType.h"

struct ChestContent;
struct ChestInfo;
struct ChestSlotInfo;

/// What analytics hear of chests. Prices are gems.
namespace Report {

void ChestWon(Chests::ChestType type, int arena);
void ChestOpened(const ChestInfo& chest, const ChestContent& content, int arena, const std::string& origin);
void ChestBought(Chests::ChestType type, int arena, int price, bool isDailyDeal);
void ChestSpedUp(Chests::ChestType type, int arena, int price);
void ChestUnaffordable(Chests::ChestType type);
/// Tells of the first countdown of a run that is longer than its chest takes.
void CheckChestTimer(const ChestSlotInfo& slot);

} // namespace Report
