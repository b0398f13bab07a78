/*
 * Plain data on friends, open requests and referrals; a request to a bot keeps the whole profile.
 */
#pragma once

#include "game/persistence/record/fields/PublicProfile.h"

#include <map>
#include <string>
#include <vector>

/// Friends and referrals.
struct FriendFields {
    std::vector<std::string> friendPhotonIDs, outgoingFriendRequests;
    std::map<std::string, PublicProfile> outgoingBotFriendRequestPhotonIdToPp;
    std::string referer;
    std::vector<std::string> claimedReferrals;
};
