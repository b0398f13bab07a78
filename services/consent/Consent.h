#pragma once

#include "services/Service.h"

#include <vector>

namespace services {

/// Asks players for their consent where the law wants it, and keeps their answer.
class Consent : public Service {
public:
    static Consent& Instance();

    enum class Status { Unknown = 0, NotRequired = 1, Required = 2, Obtained = 3 };

    /// Finds out what this player's region wants. Test devices can pretend to be in another one.
    virtual void RequestUpdate(const std::vector<std::string>& testDevices, int debugGeography,
                               Callback<Nothing> done) = 0;
    /// Answers when the form is gone, or at once where none is needed.
    virtual void ShowFormIfRequired(Callback<Nothing> done) = 0;
    virtual void ShowPrivacyOptions(Callback<Nothing> done) = 0;

    /// Whether analytics and ads may keep anything about this player.
    bool AllowsStorage() const {
        return status == Status::NotRequired || (status != Status::Unknown && purposeConsents.starts_with('1'));
    }

    // What this machine answers. A desktop player is asked for nothing until a test wants it.
    Status status = Status::NotRequired;
    std::string purposeConsents; ///< One digit for each purpose; the first says whether anything may be stored.
    bool canRequestAds = true;
    bool privacyOptionsRequired = false;
};

} // namespace services
