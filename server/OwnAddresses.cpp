/*
 * Asks the system for the machine's addresses, and picks those at which a server with a given
 * listening address can be reached.
 */
#include "server/OwnAddresses.h"

#include <asio/ip/tcp.hpp>
#include <cstring>
#include <ifaddrs.h>
#include <net/if.h>

namespace server::OwnAddresses {

// The brackets keep an IPv6 address's colons apart from a port that may follow.
static std::string Spell(const asio::ip::address& address) {
    return address.is_v6() ? '[' + address.to_string() + ']' : address.to_string();
}

std::vector<asio::ip::address> OfMachine() {
    std::vector<asio::ip::address> addresses;
    ifaddrs* interfaces = nullptr;
    if (getifaddrs(&interfaces) != 0) return addresses;
    for (const ifaddrs* each = interfaces; each != nullptr; each = each->ifa_next) {
        // The system also lists interfaces without an address.
        if (each->ifa_addr == nullptr || (each->ifa_flags & IFF_RUNNING) == 0) continue;
        const int family = each->ifa_addr->sa_family;
        if (family != AF_INET && family != AF_INET6) continue;
        asio::ip::tcp::endpoint endpoint;
        // This copies the family too, which tells the endpoint how to read the rest.
        std::memcpy(endpoint.data(), each->ifa_addr, family == AF_INET ? sizeof(sockaddr_in) : sizeof(sockaddr_in6));
        addresses.push_back(endpoint.address());
    }
    freeifaddrs(interfaces);
    return addresses;
}

std::vector<std::string> Hosts(const asio::ip::address& listening, const std::vector<asio::ip::address>& ofMachine,
                               const std::string& machineName) {
    if (!listening.is_unspecified()) return {Spell(listening)};
    std::vector<std::string> hosts;
    for (const asio::ip::address& address : ofMachine) {
        // A server that listens on all IPv6 addresses is taken to hear IPv4 too. Link-local
        // addresses are left out, because they only work together with an interface.
        const bool isHeard = address.is_v4() || (listening.is_v6() && !address.to_v6().is_link_local());
        if (isHeard && !address.is_loopback()) hosts.push_back(Spell(address));
    }
    hosts.push_back(machineName);
    hosts.emplace_back("127.0.0.1");
    return hosts;
}

} // namespace server::OwnAddresses
