#pragma once

#include "engine/core/Event.h"
#include "services/cloud/CloudService.h"

#include <map>

namespace services {

/// The settings that live operations publish. Fetched settings only take effect once they are activated, and are
/// remembered for starts without a connection. Three layers override each other, key by key: the content's
/// "published-settings.json", then what the backend's operator has published, and finally, for testers, a file with the
/// same name in the player's data folder. Only edit that file while the game is closed.
class RemoteValues : public CloudService, public engine::Subscriber {
public:
    static RemoteValues& Instance();

    /// Fetches the settings. If the server doesn't respond, uses its last known settings, if any. Once a connection
    /// opens, fetches the current ones for the next activation.
    void Fetch(Callback<Nothing> done);
    /// Activates the fetched settings. Calls back with whether anything has changed.
    void Activate(Callback<bool> done);
    /// Returns the active settings by key. Values that aren't strings are written as JSON.
    const std::map<std::string, std::string>& All() const { return active; }
    /// Returns whether this run or an earlier one has fetched settings.
    bool HasFetched() const;

private:
    RemoteValues();
    void Ask(Handler take);

    std::map<std::string, std::string> active;
    bool hasMissedServer = false;
};

} // namespace services
