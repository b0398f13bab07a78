#pragma once

struct IAPItem;
struct Order;

/// Turns an order into goods.
namespace ShopListenerLocal {

inline constexpr int starterPackBonusCard = 12;

/// False, with an error in the log, when the item brings something that the game doesn't know. Ask before the
/// thank-you.
bool CanGrant(const IAPItem& item);
/// Goods, the double and the record of the purchase, all in this frame. False, and nothing has changed, when a part of
/// it can't be given.
[[nodiscard]] bool GrantPurchasedItems(Order& order);

} // namespace ShopListenerLocal
