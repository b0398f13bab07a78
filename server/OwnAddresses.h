#pragma once

#include <asio/ip/address.hpp>
#include <string>
#include <vector>

/// Finds the addresses and names under which games can reach this server.
namespace server::OwnAddresses {

/// Returns the addresses of this machine's active network interfaces.
std::vector<asio::ip::address> OfMachine();

/// Returns the addresses and names under which games can reach a server that listens at `listening`, starting with
/// those that most likely work from other machines.
std::vector<std::string> Hosts(const asio::ip::address& listening, const std::vector<asio::ip::address>& ofMachine,
                               const std::string& machineName);

} // namespace server::OwnAddresses
