#pragma once

#include "services/cloud/CloudLink.h"

namespace services {

/// A connection to the backend in a `korvane-server`. A thread of its own connects, transfers the data and sends pings.
class ServerLink final : public CloudLink {
public:
    ServerLink(const std::string& address, bool isWaitedFor);
    /// If the connection is open, briefly tries to send what is queued.
    ~ServerLink() override;

    void Send(std::vector<std::string> messages) override;
    News Receive() override;
    void Wait(bool expectsNews) override;

private:
    struct Worker;
    std::shared_ptr<Worker> worker;
};

} // namespace services
