#pragma once

#include "game/battle/match/MatchDescription.h"

#include <functional>

struct FriendInvite;

/// A match with a friend, from the tap on. Whatever stands in its way is told to the player.
namespace FriendMatches {

/// Opens a room that admits only him, and sends him the invitation. Answers whether the wait has begun.
bool InviteToMode(const std::string& friendId, MatchType type);
void JoinModeFromFriendInvite(const std::string& friendId, MatchType type);

struct Guest {
    std::string id, name;
};
/// Opens a room and the wait window, and gives the invitation to send once the room stands. A room for a guest admits
/// nobody else.
void Create(MatchType type, std::function<void(const FriendInvite&)> send, const Guest& guest = {});
/// Joins the friend's room, after asking the player where that means another region. `onUsed` is called when the
/// invitation is used up, whether the room was still there or not.
void Accept(const FriendInvite& invite, std::function<void()> onUsed);

} // namespace FriendMatches
