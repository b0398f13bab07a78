#pragma once

#include "game/social/friends/NbPhotonFriends.h"

/// Tells the player about their friends outside the list, with the badge, the ticker and toasts.
namespace FriendNews {

/// Returns the result of a request to this player as a text.
LocText TextOf(NbPhotonFriends::NbAddFriendStatus status, const std::string& nickname);
/// Call this when the list is visible: its requests and invitations no longer light up the badge.
void MarkAsSeen();

} // namespace FriendNews
