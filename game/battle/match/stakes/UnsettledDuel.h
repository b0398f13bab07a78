#pragma once

#include "game/battle/match/MatchResult.h"

struct MatchStake;

/// The player's duels with other players whose loser isn't certain yet. If both players leave a duel, neither game can
/// know who was first. So the first defeat that reaches the server counts, and the other player wins, even if their
/// game was closed by then.
class UnsettledDuel {
public:
    /// Called when a match begins. Stores a duel in the same commit as its stake.
    static void Begin(const MatchStake& stake);
    /// Called when the match is over on this device. Returns whether the player has lost a duel with another player.
    /// That duel is settled as soon as the server has answered.
    static bool End(MatchResult result);
};
