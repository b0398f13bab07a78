#pragma once

#include "game/goods/Goods.h"

struct IAPItem;

/// Lists the goods of an item for its tiles in the shop.
namespace SaleContents {

/// Returns the goods in the order of the tiles.
Goods Of(const IAPItem& item);
/// Returns whether the line is a currency or a chest.
bool IsMinor(const RewardLine& line);

} // namespace SaleContents
