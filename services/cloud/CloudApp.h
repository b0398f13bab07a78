#pragma once

#include "services/Service.h"

namespace services {

/// The cloud application that most other services belong to.
class CloudApp : public Service {
public:
    static CloudApp& Instance();

    /// Finds out whether this device has what the cloud needs. Fails with the name of what is missing.
    virtual void CheckDependencies(Callback<Nothing> done) = 0;
    /// The check has passed.
    bool IsInitialized() const { return initialized; }
    /// The check has ended, and not well.
    bool IsUnavailable() const { return unavailable; }

    /// An id of this installation.
    virtual void GetInstallationId(Callback<std::string> done) = 0;

protected:
    bool initialized = false;
    bool unavailable = false;
};

} // namespace services
