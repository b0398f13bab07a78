#pragma once

#include "game/battle/match/MatchDescription.h"

#include <functional>

struct FriendInvite;

/// Starts matches with friends, and tells the player about problems.
namespace FriendMatches {

/// Opens a room that only this friend can enter, and sends the invitation. Returns false if no match can start now.
bool InviteToMode(const std::string& friendId, MatchType type);
void JoinModeFromFriendInvite(const std::string& friendId, MatchType type);

struct Guest {
    std::string id, name;
};
/// Opens a room and the waiting window, and calls `send` with the invitation once the room is ready. If there is a
/// guest, only they can enter.
void Create(MatchType type, std::function<void(const FriendInvite&)> send, const Guest& guest = {});
/// Joins the friend's room, and calls `onUsed` even if that fails. Asks the player before changing to another region.
void Accept(const FriendInvite& invite, std::function<void()> onUsed);

} // namespace FriendMatches
