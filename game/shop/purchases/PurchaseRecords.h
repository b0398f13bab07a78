#pragma once

#include <string>
#include <utility>

struct IAPItem;

/// The purchases that the player has made in the store.
namespace PurchaseRecords {

/// Records the order, the purchase and its price.
void AddPurchasedItem(const IAPItem& item, const std::string& orderId);
bool WasGranted(const std::string& orderId);

/// Counts by the item's unique id, if it has one.
int GetPurchaseCount(const IAPItem& item);
bool HasPreviouslyPurchased(const IAPItem& item);
/// Returns false if a sale has reached its limit. Other items have no limit.
bool HasRemainingPurchases(const IAPItem& item);
/// Returns the number of purchases and the limit.
std::pair<int, int> PurchaseProgress(const IAPItem& item);
/// Returns whether a purchase would count double now. If the settings allow it, a gem pack does when it is the player's
/// very first purchase.
bool CountsDouble(const IAPItem& item);

// The purchase history that older versions kept in the prefs. Nothing is added to it.
int GetPurchaseCount(const std::string& productId);
bool HasPreviouslyPurchased(const std::string& productId);

bool IsPayer();
float GetSpentAmount(); ///< In US dollars.

} // namespace PurchaseRecords
