/*
 * Turns addresses into numbers, and counts the places that each number holds, in step with the
 * total.
 */
#include "server/ConnectionLimits.h"

namespace server {

AddressId IdOf(const asio::ip::address& address) {
    if (address.is_v4()) return address.to_v4().to_uint();
    const asio::ip::address_v6 v6 = address.to_v6();
    if (v6.is_v4_mapped()) return asio::ip::make_address_v4(asio::ip::v4_mapped, v6).to_uint();
    // Uses only the first 48 bits, so all addresses of such a network share one count.
    const auto bytes = v6.to_bytes();
    AddressId network = 0;
    for (std::size_t i = 0; i < 6; ++i) network = network << 8 | bytes[i];
    return network;
}

const char* ConnectionLimits::Take(AddressId address) {
    const std::lock_guard lock(mutex);
    const auto found = takenByAddress.find(address);
    const std::size_t own = found != takenByAddress.end() ? found->second : 0;
    if (own >= bounds.ofAddress) return "too many connections from this address";
    // With 20,000 places and 19,400 taken, 600 are free, so an address that has 600 gets no more.
    // `taken` never exceeds `inAll`, so the difference can't wrap.
    if (own >= bounds.inAll - taken) return "the server is full";
    ++taken;
    ++takenByAddress[address];
    return nullptr;
}

void ConnectionLimits::GiveBack(AddressId address) {
    const std::lock_guard lock(mutex);
    --taken;
    if (--takenByAddress.at(address) == 0) takenByAddress.erase(address);
}

} // namespace server
