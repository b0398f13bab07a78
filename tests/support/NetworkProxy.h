#pragma once

#include "tests/support/NetworkConditions.h"

#include <memory>
#include <string>

/// Stands on the loopback between games and a server, and is each game's cable in this weather. It has a thread of its
/// own, and sees only TCP.
class NetworkProxy {
public:
    NetworkProxy(const std::string& serversAddress, const NetworkConditions& conditions);
    ~NetworkProxy();

    std::string address; ///< For the games.

    // Connections are counted from 0, as they were opened.
    /// From now on nothing arrives over it.
    void Stall(std::size_t connection);
    std::size_t BytesToGame(std::size_t connection) const;

private:
    struct Worker;
    std::unique_ptr<Worker> worker;
};
