#pragma once

#include "services/cloud/CloudService.h"

#include <map>

namespace services {

/// The settings that live operations publish. What was fetched counts only once it is activated, and is remembered for
/// starts without a connection. Three layers lie over each other, key by key: the content's "published-settings.json";
/// what the backend's operator has published; and, for testers, a file of that name in the player's data folder, which
/// is edited while the game is closed.
class RemoteValues : public CloudService {
public:
    static RemoteValues& Instance();

    /// After a second without the server, its layer is the one that was last fetched from it, or none.
    void Fetch(Callback<Nothing> done);
    /// Answers whether anything has changed by it.
    void Activate(Callback<bool> done);
    /// What is active, by key. Values that are no texts are written as JSON.
    const std::map<std::string, std::string>& All() const { return active; }
    /// An earlier run, or this one, has fetched something.
    bool HasFetched() const;

private:
    std::map<std::string, std::string> active;
};

} // namespace services
