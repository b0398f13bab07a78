#pragma once

#include "services/Service.h"

#include <map>

namespace services {

/// The settings that live operations publish. What was fetched counts only once it is activated, and is remembered for
/// starts without a connection. On this machine the content's "published-settings.json" is what is published. A
/// file of that name in the player's data folder overrides it key by key; edit it while the game is closed.
class RemoteValues : public Service {
public:
    static RemoteValues& Instance();

    virtual void Fetch(Callback<Nothing> done) = 0;
    /// Answers whether anything has changed by it.
    virtual void Activate(Callback<bool> done) = 0;
    /// What is active, by key. Values that are no texts are written as JSON.
    virtual const std::map<std::string, std::string>& All() const = 0;
    /// An earlier run, or this one, has fetched something.
    virtual bool HasFetched() const = 0;
};

} // namespace services
