#pragma once

#include "game/persistence/record/fields/PublicProfile.h"

/// A private message between two friends. The game only sends invitations and their withdrawal: see `FriendInvite`.
struct NbMessage {
    PublicProfile sender;
    std::string message;
};
