#pragma once

#include "engine/core/Event.h"
#include "game/cards/chests/ChestType.h"
#include "game/economy/Price.h"

/// The chests that are always for sale.
namespace ShopChests {

inline constexpr Chests::ChestType kinds[] = {Chests::ChestType::GoldChest, Chests::ChestType::LightningChest,
                                              Chests::ChestType::PlatinumChest, Chests::ChestType::KingChest};

/// In the player's arena. None when it isn't for sale: the catalog gives it no price, or what only a later
/// version knows.
std::optional<Price> UsualPrice(Chests::ChestType kind);
std::optional<Price> PriceOf(Chests::ChestType kind);
/// For a lesson, until it is taken back with none.
void OverridePrice(Chests::ChestType kind, std::optional<int> gems);
inline engine::Event<> OnPricesChanged;

} // namespace ShopChests
