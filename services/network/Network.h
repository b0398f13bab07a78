#pragma once

#include <string>

namespace services {

/// The state of the network connection. The services on this machine need no network, so it counts as connected until a
/// test changes this.
class Network {
public:
    enum class Kind { None = 0, Wifi = 1, Data = 2 };
    inline static Kind kind = Kind::Wifi;

    /// Whether the connection really reaches the web, and not just the login page of a hotel.
    enum class Web { Verified, Pending, Missing };
    inline static Web web = Web::Verified;
    /// Checks the web again. No login page can be in the way of the services on this machine, so any connection passes.
    static void VerifyWeb() { web = kind == Kind::None ? Web::Missing : Web::Verified; }

    /// Returns the round-trip time to an address in milliseconds, or -1 if there is no answer in time. Blocks, so call
    /// it on a pool thread.
    static int Ping(const std::string& address, double timeoutSeconds);
};

} // namespace services
