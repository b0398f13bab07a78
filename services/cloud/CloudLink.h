#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace services {

/// One connection to a backend. It can't be reopened: after its end, the client opens another.
class CloudLink {
public:
    virtual ~CloudLink() = default;

    /// Connects to the server at "host:port#fingerprint" or, if the address is empty, to the backend inside the game.
    /// If `isWaitedFor` is true, gives up early when the server doesn't respond, because the game is waiting.
    static std::unique_ptr<CloudLink> Open(const std::string& address, bool isWaitedFor = false);

    /// Sends the messages, or queues them while the connection is being opened.
    virtual void Send(std::vector<std::string> messages) = 0;

    struct News {
        std::vector<std::string> messages;
        bool wasAccepted = false; ///< Whether the server has accepted the connection, which may not be open yet.
        bool wasOpened = false;
        std::optional<std::string> end; ///< Why the connection ended after these messages. Unset while it is open.
    };
    virtual News Receive() = 0;

    /// For tests. Waits until the backend inside the game has finished all its work. Waits only briefly for a server,
    /// and only if an answer is expected.
    virtual void Wait(bool expectsNews) = 0;
};

} // namespace services
