#pragma once

#include <string>
#include <utility>

struct IAPItem;

/// The purchases that the player has made in the store.
namespace PurchaseRecords {

/// Records the purchase in the player's data.
void AddPurchasedItem(const IAPItem& item, const std::string& orderId);
bool WasGranted(const std::string& orderId);

/// Returns how often the item was bought. Counts by its unique id or, if it has none, by its product id.
int GetPurchaseCount(const IAPItem& item);
bool HasPreviouslyPurchased(const IAPItem& item);
/// Returns false if a sale has reached its limit. Other items have no limit.
bool HasRemainingPurchases(const IAPItem& item);
/// Returns the number of purchases and the limit.
std::pair<int, int> PurchaseProgress(const IAPItem& item);
/// Returns whether the player would now get twice the gems. This is so if the item is a gem pack, the player hasn't
/// bought anything yet, and the settings allow it.
bool CountsDouble(const IAPItem& item);

// The purchase history that older versions kept in the prefs. Nothing is added to it.
int GetPurchaseCount(const std::string& productId);
bool HasPreviouslyPurchased(const std::string& productId);

bool IsPayer();
float GetSpentAmount(); ///< In US dollars.

} // namespace PurchaseRecords
