#pragma once

#include "services/cloud/CloudLink.h"

namespace services {

/// To the backend in a `korvane-server`. A thread of its own connects, moves the bytes and sends the pings.
class ServerLink final : public CloudLink {
public:
    ServerLink(const std::string& address, bool isWaitedFor);
    /// What was sent still leaves, if it can within a moment.
    ~ServerLink() override;

    void Send(std::vector<std::string> messages) override;
    News Receive() override;
    void Wait(bool expectsNews) override;

private:
    struct Worker;
    std::shared_ptr<Worker> worker;
};

} // namespace services
