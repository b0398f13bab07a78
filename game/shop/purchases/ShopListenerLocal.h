#pragma once

struct Order;

/// Grants the goods of an order.
namespace ShopListenerLocal {

inline constexpr int starterPackBonusCard = 12;

/// Adds the goods, the bonus of a first purchase and the record of the purchase, all in one frame. Returns false,
/// without changing anything, if any part of it can't be granted.
[[nodiscard]] bool GrantPurchasedItems(Order& order);

} // namespace ShopListenerLocal
