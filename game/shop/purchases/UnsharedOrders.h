#pragma once

#include "services/store/Receipt.h"

#include <vector>

struct SavedProgress;

/// Orders whose goods lie on this device alone, since no account has a copy of them yet. When an account's progress
/// takes the place of the player's, it lacks them, and they are granted to it again.
namespace UnsharedOrders {

void Add(const services::Receipt& receipt, const std::string& orderId);
bool Has(const std::string& orderId);
/// Those that the player's record lacks.
std::vector<services::Receipt> Missing();
/// An account has this copy now.
void ForgetThoseIn(const SavedProgress& copy);

} // namespace UnsharedOrders
