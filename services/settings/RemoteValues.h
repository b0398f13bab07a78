#pragma once

#include "engine/core/Event.h"
#include "services/cloud/CloudService.h"

#include <map>

namespace services {

/// The settings that live operations publish. What was fetched counts only once it is activated, and is remembered for
/// starts without a connection. Three layers lie over each other, key by key: the content's "published-settings.json";
/// what the backend's operator has published; and, for testers, a file of that name in the player's data folder, which
/// is edited while the game is closed.
class RemoteValues : public CloudService, public engine::Subscriber {
public:
    static RemoteValues& Instance();

    /// Without the server, its layer is the one that was last fetched from it, or none. What it says later counts from
    /// the next start.
    void Fetch(Callback<Nothing> done);
    /// Answers whether anything has changed by it.
    void Activate(Callback<bool> done);
    /// What is active, by key. Values that are no texts are written as JSON.
    const std::map<std::string, std::string>& All() const { return active; }
    /// An earlier run, or this one, has fetched something.
    bool HasFetched() const;

private:
    RemoteValues();
    void Ask(Handler take);

    std::map<std::string, std::string> active;
    bool hasMissedServer = false;
};

} // namespace services
