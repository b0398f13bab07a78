#pragma once

#include "services/store/Receipt.h"

#include <vector>

/// All that was paid for on this device, and whose it is. An account's progress may lack some of it, since it was made
/// on another device, or an older one has taken its place. When it becomes the player's here, they are granted to it.
namespace PaidOrders {

void Add(const services::Receipt& receipt, const std::string& orderId);
bool Has(const std::string& orderId);
/// Another account's progress has its goods.
bool BelongsToOtherAccount(const std::string& orderId);
/// Those of the player that his record lacks.
std::vector<services::Receipt> Missing();
/// Assigns paid orders to the account that now owns the progress on this device: those of a guest, those paid without a
/// server by an account with the same address and, on a server, those whose goods the progress already has.
void BindTo(const std::string& account);

} // namespace PaidOrders
