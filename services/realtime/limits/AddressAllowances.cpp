/*
 * Charges costs to an `Allowance` per address and tells which are overdrawn. An address without an
 * entry has nothing to pay off.
 */
#include "services/realtime/limits/AddressAllowances.h"

namespace services::realtime {

void AddressAllowances::Spend(AddressId address, double cost, double now) {
    if (allowances.size() >= sweepAtSize) { // forget allowances that have fully recovered
        std::erase_if(allowances, [now](const auto& each) { return each.second.Spent(now) == 0; });
        // If 100 remain, the next sweep comes at 264, so its cost is spread over many new
        // addresses.
        sweepAtSize = 2 * allowances.size() + 64;
    }
    allowances.try_emplace(address, rate).first->second.Spend(cost, now);
}

bool AddressAllowances::IsOverdrawn(AddressId address, double now) const {
    const auto found = allowances.find(address);
    return found != allowances.end() && found->second.IsOverdrawn(now);
}

} // namespace services::realtime
