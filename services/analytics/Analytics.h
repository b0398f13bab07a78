#pragma once

#include "services/Service.h"
#include "services/eventlog/EventLog.h"

namespace services {

/// The services that count what players do.
class Analytics : public Service {
public:
    static Analytics& Instance();

    /// An event for the cloud's analytics, and one for the engine maker's.
    virtual void LogCloudEvent(const std::string& name, const EventLog::Values& values) = 0;
    virtual void LogCustomEvent(const std::string& name, const EventLog::Values& values) = 0;

    virtual void SetConsent(bool analyticsStorage, bool adStorage) = 0;
    /// After a refusal nothing about the player is to be sent, to these services or any other that counts.
    bool IsAllowed() const { return isAllowed; }
    /// The id by which the cloud's analytics know this installation.
    virtual void GetInstanceId(Callback<std::string> done) = 0;

protected:
    bool isAllowed = true;
};

} // namespace services
