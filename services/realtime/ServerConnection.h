#pragma once

#include "services/realtime/Connection.h"

#include <vector>

namespace services::realtime {

/// A connection to a `korvane-server`. A thread of its own connects, transfers the data and sends pings. In a room, it
/// also tries to open a spare line (see `TwinLine`).
class ServerConnection final : public Connection {
public:
    ServerConnection(const std::string& address, std::string hello);
    /// If the connection is open, briefly tries to send what was flushed.
    ~ServerConnection() override;

    void Send(std::string message) override { unsent.push_back(std::move(message)); }
    void Flush() override;
    std::optional<std::string> Receive() override;
    std::optional<std::string> Failure() const override;
    int RoundTripMs() const override;
    double ServerTime() const override;

private:
    struct Worker;
    std::shared_ptr<Worker> worker;
    std::vector<std::string> unsent;
};

} // namespace services::realtime
