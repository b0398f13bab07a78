#pragma once

#include "game/social/friends/NbPhotonFriends.h"

/// Tells the player about their friends.
namespace FriendNews {

/// Returns a text that tells the player the result of a friend request to `nickname`.
LocText TextOf(NbPhotonFriends::NbAddFriendStatus status, const std::string& nickname);
/// Call this when the list is visible. Its requests and invitations then no longer light up the badge.
void MarkAsSeen();

} // namespace FriendNews
