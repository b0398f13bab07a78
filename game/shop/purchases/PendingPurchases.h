#pragma once

#include <string>

/// The products that the player has started to buy. They distinguish a new purchase from a restored one.
namespace PendingPurchases {

bool IsPendingPurchase(const std::string& productId);
void AddPendingPurchase(const std::string& productId);
void RemovePendingPurchase(const std::string& productId);

} // namespace PendingPurchases
