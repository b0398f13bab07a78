#pragma once

/// Goal chests: players get tickets from co-op matches, and exchange them for these chests.
namespace GoalChests {

inline constexpr int MAX_CHESTS_AT_ONCE = 10;

int Tickets();
/// Returns how many chests the player's tickets pay for.
int RedeemableChests();
/// Returns how many goal chests the player can open with a single press of a button.
int GetMaxChests();
/// Opens `count` chests for tickets. Returns false, without changing anything, if there aren't enough.
bool Redeem(int count);
/// Returns the seconds until the chest's window can be opened again, or 0.
int SecondsOfRest();

} // namespace GoalChests
