#pragma once

#include "services/realtime/limits/AddressId.h"

#include <asio/ip/address.hpp>
#include <mutex>
#include <unordered_map>

namespace server {

using services::realtime::AddressId;

AddressId IdOf(const asio::ip::address& address);

/// Counts the port's connections, in total and per address. An address may only open another one while it has fewer
/// connections than there are free places. So a few addresses can't take all places. Thread-safe.
class ConnectionLimits {
public:
    struct Bounds {
        std::size_t inAll = 20'000;
        std::size_t ofAddress = 1'000; ///< A player needs up to three.
    };

    explicit ConnectionLimits(Bounds bounds) : bounds(bounds) {}

    /// Takes a place and returns null, or returns the reason why there is none.
    [[nodiscard]] const char* Take(AddressId address);
    void GiveBack(AddressId address);

private:
    const Bounds bounds;
    std::mutex mutex;
    std::size_t taken = 0;
    std::unordered_map<AddressId, std::size_t> takenByAddress;
};

} // namespace server
