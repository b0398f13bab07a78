#pragma once

#include "services/Service.h"

#include <vector>

namespace services {

/// Notices that the device shows while the game is closed.
class Notifications : public Service {
public:
    static Notifications& Instance();

    /// A kind of notice that the player can switch off in the system's settings.
    struct Channel {
        std::string id, name, description;
    };
    /// Asks for the player's permission, once. Answers whether notices may be shown.
    virtual void Initialize(Callback<bool> done) = 0;
    virtual void RegisterChannel(const Channel& channel) = 0;
    virtual const std::vector<Channel>& Channels() const = 0;

    struct Notice {
        std::string type; ///< By this it is cancelled. Several may have the same.
        std::string title, body, channel;
        std::int64_t deliveryUtcTicks = 0;
    };
    virtual void Schedule(Notice notice) = 0;
    virtual void Cancel(const std::string& type) = 0;
    virtual const std::vector<Notice>& Scheduled() const = 0;
    /// Takes away what is being shown.
    virtual void DismissAll() = 0;

    bool allowed = true; ///< What the player of this machine answers.
};

} // namespace services
