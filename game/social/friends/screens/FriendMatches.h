#pragma once

#include "game/battle/match/MatchDescription.h"

/// A match with a friend, from the tap on. Whatever stands in its way is told to the player.
namespace FriendMatches {

/// Opens a room that admits only him, and sends him the invitation. Answers whether the wait has begun.
bool InviteToMode(const std::string& friendId, MatchType type);
void JoinModeFromFriendInvite(const std::string& friendId, MatchType type);

} // namespace FriendMatches
