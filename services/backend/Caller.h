#pragma once

#include "services/backend/storage/Store.h"

#include <deque>

namespace services::backend {

class RateLimiter;
using ClientId = std::uint64_t;

/// The player or account at the other end of a connection.
struct Caller {
    ClientId connection = 0;
    std::string address;  ///< Empty if the backend runs inside the game.
    std::string player;   ///< The player's id: the hash of their secret.
    bool isKnown = false; ///< Whether the player's push handle was stored at least a day ago.
    std::string account;  ///< Empty unless the player is signed in.
    std::string tokenRow; ///< The path of the token's row. The player is signed in for as long as this row exists.
    bool hasDeletedAccount = false; ///< Over this connection.
    /// The players that this caller may notify: once for each friend request or message sent to them.
    std::deque<std::string> addressed;

    bool IsUnidentified() const { return player.empty() && account.empty(); }
    bool IsPlayer(std::string_view id) const { return !player.empty() && player == id; }
    bool IsAccount(std::string_view id) const { return !account.empty() && account == id; }
    bool Owns(const Owner& owner) const { return IsPlayer(owner.player) || IsAccount(owner.account); }
};

/// What is needed to serve a request.
struct Context {
    Store& store;
    RateLimiter& limiter;
    Caller& caller;
    std::int64_t nowMs;
};

} // namespace services::backend
