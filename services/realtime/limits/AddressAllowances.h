#pragma once

#include "services/realtime/limits/AddressId.h"
#include "services/realtime/limits/Allowance.h"

#include <unordered_map>

namespace services::realtime {

/// Keeps an `Allowance` for each address, even after its connections have ended. Strangers may share an address with
/// honest players. So if an address has used up its allowance, refuse its requests, but don't cut anybody off, and
/// never charge an address for a running match.
class AddressAllowances {
public:
    explicit AddressAllowances(Allowance::Rate rate) : rate(rate) {}

    void Spend(AddressId address, double cost, double now);
    bool IsOverdrawn(AddressId address, double now) const;

private:
    const Allowance::Rate rate;
    std::unordered_map<AddressId, Allowance> allowances;
    std::size_t sweepAtSize = 0;
};

} // namespace services::realtime
