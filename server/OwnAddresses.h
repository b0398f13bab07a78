#pragma once

#include <asio/ip/address.hpp>
#include <string>
#include <vector>

/// Under which hosts games can reach this server.
namespace server::OwnAddresses {

/// Those of this machine's network interfaces that are up.
std::vector<asio::ip::address> OfMachine();

/// For a server that listens here, as a game's address spells them. First come those that most likely work from another
/// machine, then the machine's name, which few others know, and last the loopback.
std::vector<std::string> Hosts(const asio::ip::address& listening, const std::vector<asio::ip::address>& ofMachine,
                               const std::string& machineName);

} // namespace server::OwnAddresses
