#pragma once

#include <string>

enum class Community { Discord, Reddit, Tiktok, Whatsapp };

/// The game's communities on other services. The first visit to each of them earns a few gems.
namespace Communities {

inline constexpr int currencyGrantAmount = 10;

/// Returns whether the feature is switched on and this community has an address.
bool IsOffered(Community community);
/// Returns whether the gems were claimed. Also returns true for communities that aren't offered.
bool IsClaimed(Community community);
bool ShouldEnableNotification();

/// Gives the gems, unless they were already claimed, and opens the community.
void Claim(Community community);
void GoTo(Community community);

} // namespace Communities
