#pragma once

#include <string>
#include <utility>

struct IAPItem;

/// What the player has bought in the store.
namespace PurchaseRecords {

/// Notes the order, the purchase and what it cost.
void AddPurchasedItem(const IAPItem& item, const std::string& orderId);
bool WasGranted(const std::string& orderId);

/// By its unique id, if it has one.
int GetPurchaseCount(const IAPItem& item);
bool HasPreviouslyPurchased(const IAPItem& item);
/// Only a sale has a limit.
bool HasRemainingPurchases(const IAPItem& item);
/// Purchases made, and the limit.
std::pair<int, int> PurchaseProgress(const IAPItem& item);
/// Whether it would count double now: a gem pack, as his first purchase.
bool CountsDouble(const IAPItem& item);

// The history that older versions kept among the prefs. Nothing adds to it.
int GetPurchaseCount(const std::string& productId);
bool HasPreviouslyPurchased(const std::string& productId);

bool IsPayer();
float GetSpentAmount(); ///< US dollars.

} // namespace PurchaseRecords
