#pragma once

#include <cstdint>

namespace services::realtime {

/// Where a connection comes from: an IPv4 address, or an IPv6 network of 48 bits, for a household may have 65,536
/// of 64. Connections and secrets cost a stranger nothing, so limits that must hold against him count by this.
using AddressId = std::uint64_t;

} // namespace services::realtime
