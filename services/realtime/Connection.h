#pragma once

#include <memory>
#include <optional>
#include <string>

namespace services::realtime {

/// A game's connection to the service in whose rooms players meet. It keeps itself alive, and knows the service's time.
class Connection {
public:
    /// The failure if another server than the expected one answers at the address.
    static constexpr const char* wrongServer = "another server answers at this address, check its fingerprint";

    virtual ~Connection() = default;

    /// Connects to the server at "host:port#fingerprint" on a thread of its own, so that the connection stays alive
    /// while the game loads a scene. If the address is empty, connects to a service inside this game, which no other
    /// player can reach.
    static std::unique_ptr<Connection> Open(const std::string& address, std::string hello);

    /// Queues a message for `Flush`.
    virtual void Send(std::string message) = 0;
    virtual void Flush() = 0;
    virtual std::optional<std::string> Receive() = 0;
    /// Returns why the connection has ended, once all earlier messages were received.
    virtual std::optional<std::string> Failure() const = 0;

    virtual int RoundTripMs() const = 0;
    virtual double ServerTime() const = 0;
};

} // namespace services::realtime
