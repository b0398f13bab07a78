#pragma once

#include "services/Service.h"
#include "services/eventlog/EventLog.h"

namespace services {

/// Finds out which ad network led the player to the game.
class Attribution : public Service {
public:
    static Attribution& Instance();

    /// Starts the service. With an empty token, it ignores all events.
    virtual void Start(const std::string& appToken) = 0;
    /// Gets whether the service has started. During start-up, the game holds its analytics events back until then.
    virtual void IsEnabled(Callback<bool> done) = 0;
    /// Gets the name of the network that led the player to the game, or an empty string if there was none.
    virtual void GetNetwork(Callback<std::string> done) = 0;
    virtual void GetDeviceId(Callback<std::string> done) = 0;
    virtual void TrackEvent(const std::string& eventToken, const EventLog::Values& values) = 0;
    virtual void TrackAdRevenue(const std::string& source, const EventLog::Values& values) = 0;
    /// Asks the system whether the player may be tracked: 0 is not answered, 1 blocked, 2 denied, 3 approved. Desktops
    /// don't have this prompt, so the result is always 0.
    virtual void RequestTrackingAuthorization(Callback<int> done) = 0;

    std::string network; ///< The result of `GetNetwork`. Only tests set it.
};

} // namespace services
