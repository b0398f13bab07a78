#pragma once

#include "engine/core/Event.h"
#include "game/cards/chests/ChestType.h"
#include "game/economy/Price.h"

/// The chests that the shop sells in addition to the daily deals.
namespace ShopChests {

inline constexpr Chests::ChestType kinds[] = {Chests::ChestType::GoldChest, Chests::ChestType::LightningChest,
                                              Chests::ChestType::PlatinumChest, Chests::ChestType::KingChest};

/// Returns the price in the player's arena. Returns nothing if the chest isn't on sale: the catalog has no price for
/// it, or it contains something that only a later version of the game knows.
std::optional<Price> UsualPrice(Chests::ChestType kind);
std::optional<Price> PriceOf(Chests::ChestType kind);
/// Sets another price for a chest. `std::nullopt` restores the usual price. Used by lessons.
void OverridePrice(Chests::ChestType kind, std::optional<int> gems);
inline engine::Event<> OnPricesChanged;

} // namespace ShopChests
