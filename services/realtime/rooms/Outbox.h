#pragma once

#include <cstdint>
#include <string_view>

namespace services::realtime {

using ClientId = std::uint64_t;

/// Receives the room service's messages to its clients. None of these methods may call the service.
class Outbox {
public:
    virtual ~Outbox() = default;
    virtual void Send(ClientId to, std::string_view message) = 0;
    /// Closes the connection of a client that the service has already removed.
    virtual void CutOff(ClientId client, std::string_view why) = 0;
    /// Closes the connection of a client that has done nothing wrong.
    virtual void Close(ClientId client) { CutOff(client, "no longer needed"); }
};

} // namespace services::realtime
