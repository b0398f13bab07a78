#pragma once

#include "services/realtime/protocol/Value.h"

#include <algorithm>
#include <tuple>

namespace services::realtime {

/// The reason why the service has refused a request.
enum class RefusalCode {
    AlreadyActive = 32746, ///< This player is already in the room, over another connection.
    NoSeatToRejoin = 32748,
    NoSuchRoom = 1,
    NoneFound = 2,
    RoomFull = 3,
    NameTaken = 4,
    Closing = 5,         ///< The server is about to stop.
    TooManyRequests = 6, ///< Too many from this player's address. May work again soon.
};

/// Set on a player whose game is off the screen. Until it is back, the other player may become the master.
constexpr const char* inBackgroundKey = "gamePutAway";

struct Player {
    int actor = 0; ///< The player's number in this room, from 1.
    std::string userId, nickname;
    bool isInactive = false; ///< The player isn't in the room now, but keeps the seat.
    Properties properties;
    auto Fields() { return std::tie(actor, userId, nickname, isInactive, properties); }
    bool IsInBackground() const { return ValueOr(properties, inBackgroundKey, false); }
};

struct RoomOptions {
    int maxPlayers = 2;
    bool keepsSeats = true; ///< If true, players who leave stay as inactive ones, unless they leave for good.
    bool isOpen = true;     ///< A closed room accepts no new players, and is removed when it is empty.
    auto Fields() { return std::tie(maxPlayers, keepsSeats, isOpen); }
};

/// The state of a room, as the service and all members know it.
struct RoomState {
    std::string name;
    RoomOptions options;
    int master = 0;
    Properties properties;
    std::vector<Player> players; ///< Including the inactive ones.
    auto Fields() { return std::tie(name, options, master, properties, players); }

    Player* Find(int actor) {
        const auto found = std::ranges::find(players, actor, &Player::actor);
        return found != players.end() ? &*found : nullptr;
    }
    void Remove(int actor) {
        std::erase_if(players, [actor](const Player& each) { return each.actor == actor; });
    }
};

/// A room in the list of a lobby.
struct ListedRoom {
    std::string name;
    int playerCount = 0, maxPlayers = 0;
    Properties properties;
    auto Fields() { return std::tie(name, playerCount, maxPlayers, properties); }
};

} // namespace services::realtime
