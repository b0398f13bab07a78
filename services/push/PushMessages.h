#pragma once

#include "engine/core/Event.h"
#include "services/Service.h"

#include <map>
#include <set>

namespace services {

/// Messages from outside while the game runs: pushed ones, and links that opened it.
class PushMessages : public Service, public engine::Subscriber {
public:
    static PushMessages& Instance();

    struct Message {
        /// Only the backend sets it: its own channel, or the id of the player who sent the notification.
        std::string from;
        std::map<std::string, std::string> data; ///< Never in a player's.
        std::string title, body, link;
        std::string number;     ///< No other message has it, on any server.
        bool hasWaited = false; ///< It came while the game wasn't connected.
    };
    /// One with data comes again at each start, until it is acknowledged.
    engine::Event<const Message&> onMessage;
    engine::Event<const std::string& /*token*/> onToken;
    engine::Event<const std::string& /*address*/> onDynamicLink;

    /// By this token others can notify the player; it opens nothing else. Messages come from now on. It is answered
    /// when a record is loaded and the backend is reached, however long that takes; another record brings another one.
    void GetToken(Callback<std::string> done);
    /// Its data is on this device's disk.
    void Acknowledge(const Message& message);
    /// Messages wait while the record may still be replaced by the one in the cloud.
    void Hold(bool holds);

private:
    void Named(const std::string& player, const std::string& handle);
    void TakeInbox(const std::string& json);
    void Deliver();

    bool isAsked = false, isHeld = false, hasHeardInbox = false;
    std::string token, inbox;
    int listener = 0;
    std::vector<Callback<std::string>> waitingForToken;
    std::vector<Message> undelivered;
    std::set<std::string> seen; ///< What is still in the inbox.
};

} // namespace services
