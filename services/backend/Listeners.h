#pragma once

#include "services/backend/Caller.h"
#include "services/backend/tree/Paths.h"

#include <map>
#include <set>
#include <unordered_map>

namespace services::backend {

/// Keeps track of who listens to what, and of the listeners whose value may have changed since they were last notified.
class Listeners {
public:
    struct Id {
        ClientId client;
        int request;
        auto operator<=>(const Id&) const = default;
    };
    struct Listener {
        Keys keys;
        std::string watched; ///< A change to this row, or to a row directly below this node, may change the value.
        std::optional<std::size_t> heard; ///< A hash of the value that was last sent.
    };

    /// Adds a listener that is due immediately. Throws `RefusedRequest` if the connection or its address has too many.
    void Add(Id id, Keys keys, std::string watched, const std::string& address);
    void Remove(Id id);
    void RemoveAllOf(ClientId client);

    void MarkChanged(std::string_view row);
    void MarkAllOf(ClientId client);
    void MarkAll();
    std::size_t CountOf(const std::string& row) const;

    /// Listeners stay due until they are notified, so no change is lost while the database is unavailable.
    const std::set<Id>& Due() const { return due; }
    /// Returns up to `count` listeners that are due. They take turns.
    std::vector<Id> NextDue(std::size_t count);
    Listener& At(Id id) { return all.at(id); }
    void MarkNotified(Id id) { due.erase(id); }

private:
    std::map<Id, Listener> all;
    std::unordered_map<std::string, std::set<Id>> byWatched;
    struct Client {
        std::size_t count = 0;
        std::string address;
    };
    std::unordered_map<ClientId, Client> clients;
    /// The sum of `BytesOf` for each address's listeners.
    std::unordered_map<std::string, std::size_t> bytesOfAddresses;
    std::set<Id> due;
    Id lastTurn{};
};

} // namespace services::backend
