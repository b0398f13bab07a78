#pragma once

/// The names of lobbies and of room properties.
namespace RoomKeys {

constexpr const char* DefaultLobby = "";
constexpr const char* CustomGameLobbyName = "customSqlLobby";

constexpr const char* TrophyKey = "C0";
constexpr const char* ArenaKey = "C1";
constexpr const char* CoopKey = "coop";
constexpr const char* CustomRoomNameKey = "customRoomName";
constexpr const char* IsFriendMatchKey = "isFriendMatch";
constexpr const char* InvitedNameKey = "invitedName";

constexpr const char* CustomMatchArenaKey = "custom"; ///< The value of `ArenaKey` in rooms with a code.

} // namespace RoomKeys
