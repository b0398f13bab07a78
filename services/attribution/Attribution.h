#pragma once

#include "services/Service.h"
#include "services/eventlog/EventLog.h"

namespace services {

/// Finds out through which campaign the game was installed.
class Attribution : public Service {
public:
    static Attribution& Instance();

    /// Without a token the service takes no events.
    virtual void Start(const std::string& appToken) = 0;
    /// Whether it has started: analytics events wait for that.
    virtual void IsEnabled(Callback<bool> done) = 0;
    /// The name of the network that brought the player; empty when nobody did.
    virtual void GetNetwork(Callback<std::string> done) = 0;
    virtual void GetDeviceId(Callback<std::string> done) = 0;
    virtual void TrackEvent(const std::string& eventToken, const EventLog::Values& values) = 0;
    virtual void TrackAdRevenue(const std::string& source, const EventLog::Values& values) = 0;
    /// The system's question whether the player may be tracked: 0 not answered, 1 blocked, 2 denied, 3 approved.
    /// A desktop has none, so it stays unanswered.
    virtual void RequestTrackingAuthorization(Callback<int> done) = 0;

    std::string network; ///< What this machine answers as the network, for tests.
};

} // namespace services
