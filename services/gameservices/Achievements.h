#pragma once

#include "engine/core/Event.h"
#include "services/Service.h"

#include <map>

namespace services {

/// The achievements of the device's account for games: how far each is, in percent, by its id. Here they are a file
/// among the player's data.
class Achievements : public Service {
public:
    using Progress = std::map<std::string, double>;
    static Achievements& Instance();

    /// The account is signed in. Every question fails while it isn't.
    bool IsSignedIn() const;
    bool standsInForAccount = false; ///< Counts as signed in without one, for testers.

    /// Those that are begun or done.
    void Load(Callback<Progress> done);
    /// Progress never goes back, and ends at 100.
    void Report(const std::string& id, double percent, Callback<Nothing> done);
    /// A desktop has no screen for them, so whoever can draw one listens to `onScreenRequested`.
    void ShowScreen();
    engine::Event<const Progress&> onScreenRequested;

private:
    Progress Read() const;
};

} // namespace services
