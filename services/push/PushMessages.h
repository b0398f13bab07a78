#pragma once

#include "engine/core/Event.h"
#include "services/Service.h"

#include <map>

namespace services {

/// Messages from outside while the game runs: pushed ones, and links that opened it.
class PushMessages : public Service {
public:
    static PushMessages& Instance();

    struct Message {
        std::string from; ///< The channel that it came through.
        std::map<std::string, std::string> data;
        std::string title, body, link;
    };
    engine::Event<const Message&> onMessage;
    engine::Event<const std::string& /*token*/> onToken;
    engine::Event<const std::string& /*address*/> onDynamicLink;

    /// By this token others can reach this device. It is a secret.
    virtual void GetToken(Callback<std::string> done) = 0;
};

} // namespace services
