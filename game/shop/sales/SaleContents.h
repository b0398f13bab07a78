#pragma once

#include "game/goods/Goods.h"

struct IAPItem;

/// What an item of the store shows of itself.
namespace SaleContents {

/// In the order of the tiles: the most precious first.
Goods Of(const IAPItem& item);
/// Currencies and chests give up their picture when there is too much to show.
bool IsMinor(const RewardLine& line);

} // namespace SaleContents
