#pragma once

#include "engine/core/Event.h"
#include "services/Service.h"

#include <map>
#include <set>

namespace services {

/// Messages from outside while the game runs: push messages, and links to the game.
class PushMessages : public Service, public engine::Subscriber {
public:
    static PushMessages& Instance();

    struct Message {
        /// Who sent the message, according to the backend: its own `operatorChannel`, or the id of another player.
        std::string from;
        std::map<std::string, std::string> data; ///< Always empty in a player's notification.
        std::string title, body, link;
        std::string number;     ///< The message's key in the inbox. Unique, even across servers.
        bool hasWaited = false; ///< Whether the message was already waiting when the game connected.
    };
    /// Raised for each message. Messages with data are repeated at each start until they are acknowledged.
    engine::Event<const Message&> onMessage;
    engine::Event<const std::string& /*token*/> onToken;
    engine::Event<const std::string& /*address*/> onDynamicLink;

    /// Gets the token with which other players can notify this one. It gives access to nothing else, and each player's
    /// record has its own. Also starts receiving messages. Calls back once a record is loaded and the backend was
    /// reached, however long that takes.
    void GetToken(Callback<std::string> done);
    /// Call this once the message's data is on this device's disk.
    void Acknowledge(const Message& message);
    /// Stops or resumes passing on messages. They must wait while the player's record may still be replaced by the one
    /// in the cloud.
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
    std::set<std::string> seen; ///< The numbers of the messages that were received and are still in the inbox.
};

} // namespace services
