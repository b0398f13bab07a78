#pragma once

#include <string>

namespace services {

/// What the system says about the connection. The services of this machine need none, so there is one until a test says
/// otherwise.
class Network {
public:
    enum class Kind { None = 0, Wifi = 1, Data = 2 };
    inline static Kind kind = Kind::Wifi;

    /// Whether the web is really behind it, and not the login page of a hotel.
    enum class Web { Verified, Pending, Missing };
    inline static Web web = Web::Verified;
    /// Checks the web again. The services of this machine lie behind no login page, so any connection will do.
    static void VerifyWeb() { web = kind == Kind::None ? Web::Missing : Web::Verified; }

    /// The way to an address and back in milliseconds, -1 when nobody answered in time. Blocks: for a pool thread.
    static int Ping(const std::string& address, double timeoutSeconds);
};

} // namespace services
