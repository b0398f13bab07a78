#pragma once

#include <cstdint>
#include <string_view>

namespace services::realtime {

using ClientId = std::uint64_t;

/// Where the room service puts what it has to say. None of these may call the service.
class Outbox {
public:
    virtual ~Outbox() = default;
    virtual void Send(ClientId to, std::string_view message) = 0;
    /// The service has forgotten this client: his connection is to be closed.
    virtual void CutOff(ClientId client, std::string_view why) = 0;
    /// The same for a connection that has done nothing wrong.
    virtual void Close(ClientId client) { CutOff(client, "not needed any more"); }
};

} // namespace services::realtime
