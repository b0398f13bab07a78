#pragma once

#include <asio/ip/address.hpp>
#include <string>
#include <vector>

/// Finds the addresses and names under which games can reach this server.
namespace server::OwnAddresses {

/// Returns the addresses of this machine's active network interfaces.
std::vector<asio::ip::address> OfMachine();

/// Returns the addresses and names under which games can reach a server that listens at `listening`: first those that
/// most likely work from other machines, then the machine's name, which few machines know, then the loopback address.
std::vector<std::string> Hosts(const asio::ip::address& listening, const std::vector<asio::ip::address>& ofMachine,
                               const std::string& machineName);

} // namespace server::OwnAddresses
