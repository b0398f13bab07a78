/*
 * Splits an address from its end to its start, because the fingerprint may contain colons too and
 * must be gone before the port's colon is searched.
 */
#include "services/realtime/protocol/ServerAddress.h"

namespace services::realtime {

ServerAddress::ServerAddress(std::string text) {
    if (const auto mark = text.find('#'); mark != text.npos) {
        for (const char digit : text.substr(mark + 1))
            if (digit != ':')
                fingerprint += digit >= 'A' && digit <= 'F' ? static_cast<char>(digit - 'A' + 'a') : digit;
        text.resize(mark);
    }
    // The last colon counts, because an IPv6 host has its own: "[::1]:443" gives "::1" and "443".
    // Without a colon, the port stays empty.
    const auto colon = text.rfind(':');
    host = text.substr(0, colon);
    if (colon != text.npos) port = text.substr(colon + 1);
    if (host.starts_with('[') && host.ends_with(']')) host = host.substr(1, host.size() - 2);
}

} // namespace services::realtime
