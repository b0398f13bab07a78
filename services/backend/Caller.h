#pragma once

#include "services/backend/storage/Store.h"

#include <deque>

namespace services::backend {

class RateLimiter;
using ClientId = std::uint64_t;

/// Who is at the other end of a connection.
struct Caller {
    ClientId connection = 0;
    std::string address;  ///< Empty inside the game.
    std::string player;   ///< The hash of his secret.
    bool isKnown = false; ///< The cloud has known this player for a day.
    std::string account;  ///< While he is signed in.
    std::string tokenRow; ///< He is signed in for as long as this row is there.
    /// The players whom he may notify: one entry for each request or message that he has sent them.
    std::deque<std::string> addressed;

    bool IsUnidentified() const { return player.empty() && account.empty(); }
    bool IsPlayer(std::string_view id) const { return !player.empty() && player == id; }
    bool IsAccount(std::string_view id) const { return !account.empty() && account == id; }
    bool Owns(const Owner& owner) const { return IsPlayer(owner.player) || IsAccount(owner.account); }
};

/// What a request is served with.
struct Context {
    Store& store;
    RateLimiter& limiter;
    Caller& caller;
    std::int64_t nowMs;
};

} // namespace services::backend
