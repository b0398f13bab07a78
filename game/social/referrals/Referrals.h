#pragma once

#include "engine/core/Event.h"

#include <string>
#include <vector>

struct PublicProfile;

/// New players can name the player who invited them. This is stored in their public profile. Once the two are friends
/// and the new player has enough trophies, the other one can claim a Legendary Chest.
namespace Referrals {

inline constexpr int trophiesThatPay = 500;
/// The most trophies with which players can name a referrer: by opening a link, or by typing the name.
inline constexpr int maxTrophiesForLink = 50, maxTrophiesForTypedName = 800;

/// Returns the id of the player who invited this one. Empty if none was named, or if it was a bot.
const std::string& Referrer();
/// Does nothing if the player already has a referrer, or if `referrer` is a bot.
void AssignReferrer(const PublicProfile& referrer);

/// Returns the ids of the friends for whom a chest can be claimed.
std::vector<std::string> CalculateUnclaimedReferrals();
int ClaimedCount();
/// Opens all chests that can be claimed, and returns their number.
int ClaimReferrals();
inline engine::Event<> onClaimed;

} // namespace Referrals
