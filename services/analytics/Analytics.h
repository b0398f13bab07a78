#pragma once

#include "services/Service.h"
#include "services/eventlog/EventLog.h"

namespace services {

/// Records the game's events for analytics.
class Analytics : public Service {
public:
    static Analytics& Instance();

    /// `LogCloudEvent` logs an event for the cloud's analytics, and `LogCustomEvent` for the engine's.
    virtual void LogCloudEvent(const std::string& name, const EventLog::Values& values) = 0;
    virtual void LogCustomEvent(const std::string& name, const EventLog::Values& values) = 0;

    virtual void SetConsent(bool analyticsStorage, bool adStorage) = 0;
    /// Returns whether the player allows analytics. If not, don't send anything about them to any analytics service.
    bool IsAllowed() const { return isAllowed; }
    /// Gets the id of this installation in the cloud's analytics.
    virtual void GetInstanceId(Callback<std::string> done) = 0;

protected:
    bool isAllowed = true;
};

} // namespace services
