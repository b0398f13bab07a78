#pragma once

#include <string>

namespace services::realtime {

/// The parts of "host:port#fingerprint". An IPv6 address must be in brackets there.
struct ServerAddress {
    explicit ServerAddress(std::string text);

    std::string host, port;
    /// In the format of `Fingerprint`, even if it was given in capitals or with colons. Empty if there is none.
    std::string fingerprint;
};

} // namespace services::realtime
