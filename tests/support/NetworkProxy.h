#pragma once

#include "tests/support/NetworkConditions.h"

#include <memory>
#include <string>

/// Forwards connections between games and a server on the loopback, delayed as `NetworkConditions` says. It has a
/// thread of its own, and passes on TCP data without interpreting it.
class NetworkProxy {
public:
    NetworkProxy(const std::string& serversAddress, const NetworkConditions& conditions);
    ~NetworkProxy();

    std::string address; ///< The address that the games connect to.

    // Connections are numbered from 0, in the order in which they were opened.
    /// Discards everything that is sent over this connection from now on.
    void Stall(std::size_t connection);
    std::size_t BytesToGame(std::size_t connection) const;

private:
    struct Worker;
    std::unique_ptr<Worker> worker;
};
