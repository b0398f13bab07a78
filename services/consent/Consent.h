#pragma once

#include "engine/core/Event.h"
#include "services/Service.h"

#include <map>
#include <vector>

namespace services {

/// Asks players for their consent where the law requires it, and stores their answer. Desktop players aren't asked,
/// unless a tester simulates being in Europe.
class Consent : public Service {
public:
    static Consent& Instance();

    enum class Status { Unknown = 0, NotRequired = 1, Required = 2, Obtained = 3 };
    enum class DebugGeography { Disabled = 0, EEA = 1, NotEEA = 2 };

    /// Updates the fields below if `debugGeography` simulates Europe.
    virtual void RequestUpdate(const std::vector<std::string>& testDevices, int debugGeography,
                               Callback<Nothing> done) = 0;
    /// Calls back when the form is closed, or without showing it if none is needed.
    virtual void ShowFormIfRequired(Callback<Nothing> done) = 0;
    virtual void ShowPrivacyOptions(Callback<Nothing> done) = 0;
    /// Deletes the answer, so that the next start asks again.
    virtual void Reset() = 0;

    /// Reads the stored answer from its file, under the keys of the IAB's Transparency and Consent Framework.
    virtual std::map<std::string, std::string> StoredValues() const = 0;

    /// Returns whether analytics and ads may store anything about this player.
    bool AllowsStorage() const {
        return status == Status::NotRequired || (status != Status::Unknown && purposeConsents.starts_with('1'));
    }

    /// Raised when the region requires consent, and when the player has given or changed their answer.
    engine::Event<> onChanged;

    /// Shows the form. The game sets this, because the service has no access to the screen.
    std::function<void(std::function<void(bool agrees)> answer)> askPlayer;

    Status status = Status::NotRequired;
    std::string purposeConsents; ///< One digit for each purpose. The first says whether anything may be stored.
    bool canRequestAds = true;
    bool privacyOptionsRequired = false;
};

} // namespace services
