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
/// The progress here is this account's now, and with it what was paid for. So is what a guest has paid for, and what he
/// has himself, with an account of the same address but without a server.
void BindTo(const std::string& account);

} // namespace PaidOrders
