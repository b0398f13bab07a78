#pragma once

#include <string>

namespace services::realtime {

/// "host:port#fingerprint", taken apart. An IPv6 address stands in brackets.
struct ServerAddress {
    explicit ServerAddress(std::string text);

    std::string host, port;
    /// As `Fingerprint` writes it, also when it was given in capitals or with colons. Empty when there is none.
    std::string fingerprint;
};

} // namespace services::realtime
