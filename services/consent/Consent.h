#pragma once

#include "engine/core/Event.h"
#include "services/Service.h"

#include <map>
#include <vector>

namespace services {

/// Asks players for their consent where the law wants it, and keeps their answer. A desktop player is asked for
/// nothing until a tester pretends to be in Europe.
class Consent : public Service {
public:
    static Consent& Instance();

    enum class Status { Unknown = 0, NotRequired = 1, Required = 2, Obtained = 3 };
    enum class DebugGeography { Disabled = 0, EEA = 1, NotEEA = 2 };

    /// Finds out what this player's region wants. Test devices can pretend to be in another one.
    virtual void RequestUpdate(const std::vector<std::string>& testDevices, int debugGeography,
                               Callback<Nothing> done) = 0;
    /// Answers when the form is gone, or at once where none is needed.
    virtual void ShowFormIfRequired(Callback<Nothing> done) = 0;
    virtual void ShowPrivacyOptions(Callback<Nothing> done) = 0;
    /// Forgets the answer: the next start asks again.
    virtual void Reset() = 0;

    /// The stored answer, under the keys of the IAB's Transparency and Consent Framework. Read anew at each call.
    virtual std::map<std::string, std::string> StoredValues() const = 0;

    /// Whether analytics and ads may keep anything about this player.
    bool AllowsStorage() const {
        return status == Status::NotRequired || (status != Status::Unknown && purposeConsents.starts_with('1'));
    }

    /// The region wants an answer, or the player has given or changed one.
    engine::Event<> onChanged;

    /// Puts the form on the screen. The service knows none, so the game lends it this.
    std::function<void(std::function<void(bool agrees)> answer)> askPlayer;

    Status status = Status::NotRequired;
    std::string purposeConsents; ///< One digit for each purpose; the first says whether anything may be stored.
    bool canRequestAds = true;
    bool privacyOptionsRequired = false;
};

} // namespace services
