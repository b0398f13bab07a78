#pragma once

#include <asio/ip/address.hpp>
#include <string>
#include <vector>

/// Finds the hosts under which games can reach this server.
namespace server::OwnAddresses {

/// Returns the addresses of this machine's active network interfaces.
std::vector<asio::ip::address> OfMachine();

/// Returns the hosts under which games can reach a server that listens at `listening`. Those that most likely work from
/// other machines come first, then the machine's name, which few other machines know, and last the loopback address.
std::vector<std::string> Hosts(const asio::ip::address& listening, const std::vector<asio::ip::address>& ofMachine,
                               const std::string& machineName);

} // namespace server::OwnAddresses
