#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace services {

/// One connection to a backend. It never comes back: after its end the client opens another.
class CloudLink {
public:
    virtual ~CloudLink() = default;

    /// To the server at "host:port#fingerprint"; without an address, to the backend inside this game. One that the game
    /// waits for ends soon when there is no sign of the server.
    static std::unique_ptr<CloudLink> Open(const std::string& address, bool isWaitedFor = false);

    /// They wait while it is being opened.
    virtual void Send(std::vector<std::string> messages) = 0;

    struct News {
        std::vector<std::string> messages;
        bool wasOpened = false;
        std::optional<std::string> end; ///< Why, behind the messages.
    };
    virtual News Receive() = 0;

    /// For tests. The backend inside the game is waited for until it has done all; a server for a moment, and only
    /// while something is expected of it.
    virtual void Wait(bool expectsNews) = 0;
};

} // namespace services
