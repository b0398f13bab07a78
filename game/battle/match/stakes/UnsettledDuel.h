#pragma once

#include "game/battle/match/MatchResult.h"

struct MatchStake;

/// Gives every duel between two players a winner. If both have left it, neither game can know who was first, so both
/// count a defeat. The first defeat that reaches the server stands, and the other player also gets the win, even if
/// their game was closed by then.
class UnsettledDuel {
public:
    /// Called when a match begins. Stores a duel in the same commit as its stake.
    static void Begin(const MatchStake& stake);
    /// Called when the match is over on this device.
    static void End(MatchResult result);
};
