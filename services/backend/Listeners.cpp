#include "services/backend/Listeners.h"

#include "services/backend/RefusedRequest.h"
#include "services/backend/protocol/Messages.h"

#include <ranges>

namespace services::backend {
namespace {

constexpr std::size_t maxListeners = 1000;
constexpr std::ptrdiff_t maxListenersPerRow = 8; ///< Per connection.

/// Returns the client's part of a sorted container.
auto RangeOf(auto& sorted, ClientId client) {
    return std::ranges::subrange(sorted.lower_bound({client, 0}), sorted.lower_bound({client + 1, 0}));
}

} // namespace

void Listeners::Add(Id id, Keys keys, std::string watched) {
    Remove(id);
    if (id.request != Reply::signedOut) {
        const auto others = byWatched.find(watched);
        const auto onThisRow =
            others == byWatched.end() ? 0 : std::ranges::distance(RangeOf(others->second, id.client));
        Require(counts[id.client] < maxListeners && onThisRow < maxListenersPerRow, "Too many listeners");
        ++counts[id.client];
    }
    byWatched[watched].insert(id);
    all[id] = {std::move(keys), std::move(watched)};
    due.insert(id);
}

void Listeners::Remove(Id id) {
    const auto listener = all.extract(id);
    if (listener.empty()) return;
    const auto others = byWatched.find(listener.mapped().watched);
    others->second.erase(id);
    if (others->second.empty()) byWatched.erase(others);
    if (id.request != Reply::signedOut) --counts[id.client];
    due.erase(id);
}

void Listeners::RemoveAllOf(ClientId client) {
    while (!RangeOf(all, client).empty()) Remove(RangeOf(all, client).front().first);
    counts.erase(client);
}

void Listeners::MarkChanged(std::string_view row) {
    for (const std::string_view watched : {row, row.substr(0, row.rfind('/'))})
        if (const auto found = byWatched.find(std::string(watched)); found != byWatched.end())
            due.insert(found->second.begin(), found->second.end());
}

void Listeners::MarkAllOf(ClientId client) {
    for (const auto& [id, listener] : RangeOf(all, client)) due.insert(id);
}

void Listeners::MarkAll() {
    for (const auto& [id, listener] : all) due.insert(due.end(), id);
}

std::vector<Listeners::Id> Listeners::NextDue(std::size_t count) {
    std::vector<Id> turn;
    for (auto next = due.upper_bound(lastTurn); turn.size() < std::min(count, due.size()); ++next) {
        if (next == due.end()) next = due.begin();
        turn.push_back(lastTurn = *next);
    }
    return turn;
}

std::size_t Listeners::CountOf(const std::string& row) const {
    const auto found = byWatched.find(row);
    return found == byWatched.end() ? 0 : found->second.size();
}

} // namespace services::backend
