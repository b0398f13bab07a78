#include "services/backend/Listeners.h"

#include "services/backend/RefusedRequest.h"
#include "services/backend/protocol/Messages.h"

#include <ranges>

namespace services::backend {
namespace {

constexpr std::size_t maxListeners = 1000;
constexpr std::ptrdiff_t maxListenersPerRow = 8; ///< Per connection.
/// Keeps one address from filling the memory. Enough for a whole school.
constexpr std::size_t maxBytesPerAddress = 64 << 20;

/// Returns how much of the limit a listener to this row uses up. Returns 0 for rows that only their owner can listen
/// to, because these must never fail because of other players at the same address.
std::size_t BytesOf(std::string_view watched) {
    const bool isPublic = watched.starts_with("socials/") || watched.starts_with("nicknames/");
    return isPublic ? 700 + 4 * watched.size() : 0;
}

/// Returns the client's part of a sorted container.
auto RangeOf(auto& sorted, ClientId client) {
    return std::ranges::subrange(sorted.lower_bound({client, 0}), sorted.lower_bound({client + 1, 0}));
}

} // namespace

void Listeners::Add(Id id, Keys keys, std::string watched, const std::string& address) {
    Remove(id);
    if (id.request != Reply::signedOut) {
        const auto others = byWatched.find(watched);
        const auto onThisRow =
            others == byWatched.end() ? 0 : std::ranges::distance(RangeOf(others->second, id.client));
        Client& client = clients[id.client];
        Require(client.count < maxListeners && onThisRow < maxListenersPerRow, "Too many listeners");
        std::size_t& bytes = bytesOfAddresses[client.address = address];
        Require(bytes + BytesOf(watched) <= maxBytesPerAddress, "Too many listeners: try again later",
                Failure::TooOften);
        bytes += BytesOf(watched);
        ++client.count;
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
    if (id.request != Reply::signedOut) {
        Client& client = clients.at(id.client);
        --client.count;
        const auto bytes = bytesOfAddresses.try_emplace(client.address).first;
        if ((bytes->second -= BytesOf(listener.mapped().watched)) == 0) bytesOfAddresses.erase(bytes);
    }
    due.erase(id);
}

void Listeners::RemoveAllOf(ClientId client) {
    while (!RangeOf(all, client).empty()) Remove(RangeOf(all, client).front().first);
    clients.erase(client);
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
