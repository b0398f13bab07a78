#pragma once

#include "engine/core/Event.h"
#include "services/Service.h"

#include <map>

namespace services {

/// The achievements of the device's game account: the progress of each in percent, by its id. On this machine, they are
/// a file in the player's data.
class Achievements : public Service {
public:
    using Progress = std::map<std::string, double>;
    static Achievements& Instance();

    /// Returns whether the account is signed in. If not, every call fails.
    bool IsSignedIn() const;
    bool standsInForAccount = false; ///< For testers: if true, the player counts as signed in without an account.

    /// Gets the achievements that have been started or completed.
    void Load(Callback<Progress> done);
    /// Reports progress, which never decreases and stops at 100.
    void Report(const std::string& id, double percent, Callback<Nothing> done);
    /// Loads the achievements for `onScreenRequested`, because a desktop has no screen for them.
    void ShowScreen();
    engine::Event<const Progress&> onScreenRequested;

private:
    Progress Read() const;
};

} // namespace services
