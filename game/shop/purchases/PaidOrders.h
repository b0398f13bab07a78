#pragma once

#include "services/store/Receipt.h"

#include <vector>

/// Stores the orders that were granted on this device, and the account that each belongs to. An account's progress can
/// lack some of its orders, because it comes from another device or an older copy has replaced it. When that progress
/// is loaded here, its missing orders are granted again.
namespace PaidOrders {

void Add(const services::Receipt& receipt, const std::string& orderId);
bool Has(const std::string& orderId);
/// Returns whether the progress of another account has the order's goods.
bool BelongsToOtherAccount(const std::string& orderId);
/// Returns the player's orders that are missing from their record.
std::vector<services::Receipt> Missing();
/// Assigns paid orders to the account that now owns the progress on this device: orders of a guest, and orders whose
/// goods are already in the progress. Without a server, orders of an account on a server stay with that account. On a
/// server, this also assigns all orders that an account with the same e-mail address paid without a server. Call this
/// while `AccountPrefs::UserUID` still names the last account.
void BindTo(const std::string& account);

} // namespace PaidOrders
