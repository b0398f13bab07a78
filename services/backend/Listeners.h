#pragma once

#include "services/backend/Caller.h"
#include "services/backend/tree/Paths.h"

#include <map>
#include <set>
#include <unordered_map>

namespace services::backend {

/// Who listens to what, and whose value may have changed since he was last told.
class Listeners {
public:
    struct Id {
        ClientId client;
        int request;
        auto operator<=>(const Id&) const = default;
    };
    struct Listener {
        Keys keys;
        std::string watched;              ///< The row, or the node right above rows.
        std::optional<std::size_t> heard; ///< A hash of what he was told last.
    };

    /// It is due at once. Throws a `RefusedRequest` when the connection has too many.
    void Add(Id id, Keys keys, std::string watched);
    void Remove(Id id);
    void RemoveAllOf(ClientId client);

    void MarkChanged(std::string_view row);
    void MarkAllOf(ClientId client);
    void MarkAll();
    std::size_t CountOf(const std::string& row) const;

    /// Those who are due stay so until they are told, so that a lost database loses no change.
    const std::set<Id>& Due() const { return due; }
    /// Up to so many. They take turns.
    std::vector<Id> NextDue(std::size_t count);
    Listener& At(Id id) { return all.at(id); }
    void MarkNotified(Id id) { due.erase(id); }

private:
    std::map<Id, Listener> all;
    std::unordered_map<std::string, std::set<Id>> byWatched;
    std::unordered_map<ClientId, std::size_t> counts;
    std::set<Id> due;
    Id lastTurn{};
};

} // namespace services::backend
