#pragma once

/// Co-op matches pay tickets, and every so many buy a goal chest.
namespace GoalChests {

inline constexpr int MAX_CHESTS_AT_ONCE = 10;

int Tickets();
/// How many the tickets pay for.
int RedeemableChests();
/// The same for one press of a button.
int GetMaxChests();
/// Takes the tickets and opens so many at once. False, and nothing happens, when they don't pay for that.
bool Redeem(int count);
/// After an opening the chest's window stays shut for a while. 0 when that is over.
int SecondsOfRest();

} // namespace GoalChests
