#pragma once

#include <asio/ip/address.hpp>
#include <string>
#include <vector>

/// Finds the hosts under which games can reach this server.
namespace server::OwnAddresses {

/// Returns the addresses of this machine's active network interfaces.
std::vector<asio::ip::address> OfMachine();

/// Returns the hosts of a server that listens at this address, as games need them. Those that most likely work from
/// other machines come first, then the machine's name, which few others know, and last the loopback address.
std::vector<std::string> Hosts(const asio::ip::address& listening, const std::vector<asio::ip::address>& ofMachine,
                               const std::string& machineName);

} // namespace server::OwnAddresses
