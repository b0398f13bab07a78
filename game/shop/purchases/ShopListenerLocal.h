#pragma once

struct Order;

/// Turns an order into goods.
namespace ShopListenerLocal {

inline constexpr int starterPackBonusCard = 12;

/// Goods, the double and the record of the purchase, all in this frame. False, and nothing has changed, when a part of
/// it can't be given.
[[nodiscard]] bool GrantPurchasedItems(Order& order);

} // namespace ShopListenerLocal
