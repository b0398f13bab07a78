#pragma once

#include <string>

enum class Community { Discord, Reddit, Tiktok, Whatsapp };

/// The game's communities on other services. The first visit of each pays a few gems.
namespace Communities {

inline constexpr int currencyGrantAmount = 10;

/// The feature is switched on, and this community has an address.
bool IsOffered(Community community);
/// One that isn't offered counts as claimed.
bool IsClaimed(Community community);
bool ShouldEnableNotification();

/// Pays, unless it was claimed, and opens it.
void Claim(Community community);
void GoTo(Community community);

} // namespace Communities
