#pragma once

#include <cstdint>

namespace services::realtime {

/// Identifies where a connection comes from: an IPv4 address, or a 48-bit IPv6 network, because a household may have
/// 65,536 networks of 64 bits. Anyone can open many connections and create many players, so limits count by this id.
using AddressId = std::uint64_t;

} // namespace services::realtime
