#pragma once

#include "services/realtime/protocol/Value.h"

#include <algorithm>
#include <tuple>

namespace services::realtime {

/// Why a room could not be made or entered.
enum class RefusalCode {
    AlreadyActive = 32746, ///< This player is in the room, from somewhere else.
    NoSeatToRejoin = 32748,
    NoSuchRoom = 1,
    NoneFound = 2,
    RoomFull = 3,
    NameTaken = 4,
    Closing = 5,         ///< The server is about to stop.
    TooManyRequests = 6, ///< From this player's address. It passes within seconds.
};

/// By this property a player says that his game has left the screen. Until he is back the other may be the master.
constexpr const char* inBackgroundKey = "gamePutAway";

struct Player {
    int actor = 0; ///< His number in this room, from 1.
    std::string userId, nickname;
    bool isInactive = false; ///< Away, and his seat is kept.
    Properties properties;
    auto Fields() { return std::tie(actor, userId, nickname, isInactive, properties); }
    bool IsInBackground() const { return ValueOr(properties, inBackgroundKey, false); }
};

struct RoomOptions {
    int maxPlayers = 2;
    bool keepsSeats = true; ///< A player who goes stays as inactive, for as long as the room lasts.
    bool isOpen = true;     ///< A closed room takes nobody new, and isn't kept when it is empty.
    auto Fields() { return std::tie(maxPlayers, keepsSeats, isOpen); }
};

/// A room as the service and all its members know it.
struct RoomState {
    std::string name;
    RoomOptions options;
    int master = 0;
    Properties properties;
    std::vector<Player> players; ///< The inactive too.
    auto Fields() { return std::tie(name, options, master, properties, players); }

    Player* Find(int actor) {
        const auto found = std::ranges::find(players, actor, &Player::actor);
        return found != players.end() ? &*found : nullptr;
    }
    void Remove(int actor) {
        std::erase_if(players, [actor](const Player& each) { return each.actor == actor; });
    }
};

/// A room as a lobby shows it.
struct ListedRoom {
    std::string name;
    int playerCount = 0, maxPlayers = 0;
    Properties properties;
    auto Fields() { return std::tie(name, playerCount, maxPlayers, properties); }
};

} // namespace services::realtime
