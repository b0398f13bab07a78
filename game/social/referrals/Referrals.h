#pragma once

#include "engine/core/Event.h"

#include <string>
#include <vector>

struct PublicProfile;

/// A newcomer names who brought him, in his public profile. Once the two are friends and the newcomer has come far
/// enough, the other gets a Legendary Chest.
namespace Referrals {

inline constexpr int trophiesThatPay = 500;
inline constexpr int maxTrophiesForLink = 50, maxTrophiesForTypedName = 800; ///< With more he is no newcomer.

/// The id of who brought the player; empty when he has named nobody, or a bot.
const std::string& Referrer();
/// Only the first counts.
void AssignReferrer(const PublicProfile& referrer);

/// The ids of the friends for whom a chest waits.
std::vector<std::string> CalculateUnclaimedReferrals();
int ClaimedCount();
/// Opens all chests that wait, and answers how many.
int ClaimReferrals();
inline engine::Event<> onClaimed;

} // namespace Referrals
