#pragma once

#include "game/social/friends/NbPhotonFriends.h"

/// How the player learns of his friends outside their list: by the badge, the ticker and toasts.
namespace FriendNews {

/// What came of a request to this name.
LocText TextOf(NbPhotonFriends::NbAddFriendStatus status, const std::string& nickname);
/// The list is on the screen: what waits in it now no longer lights the badge.
void MarkAsSeen();

} // namespace FriendNews
