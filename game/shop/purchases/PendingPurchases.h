#pragma once

#include <string>

/// The products whose purchase the player began on this device, and that hasn't ended. They tell a purchase from a
/// restored one.
namespace PendingPurchases {

bool IsPendingPurchase(const std::string& productId);
void AddPendingPurchase(const std::string& productId);
void RemovePendingPurchase(const std::string& productId);

} // namespace PendingPurchases
