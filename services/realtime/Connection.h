#pragma once

#include <memory>
#include <optional>
#include <string>

namespace services::realtime {

/// A game's way to a room service. It keeps itself alive and knows the service's time.
class Connection {
public:
    /// The failure where somebody answers at the address, but not the server that it names.
    static constexpr const char* wrongServer = "it isn't the server that was named";

    virtual ~Connection() = default;

    /// To the server at "host:port#fingerprint", by a thread of its own: a game that loads a scene doesn't look dead.
    /// Without an address, to a service inside this game, where nobody else ever comes.
    static std::unique_ptr<Connection> Open(const std::string& address, std::string hello);

    /// Messages wait for `Flush`, and then leave in one write.
    virtual void Send(std::string message) = 0;
    virtual void Flush() = 0;
    virtual std::optional<std::string> Receive() = 0;
    /// Why it has ended, once all that came before was received.
    virtual std::optional<std::string> Failure() const = 0;

    virtual int RoundTripMs() const = 0;
    virtual double ServerTime() const = 0;
};

} // namespace services::realtime
