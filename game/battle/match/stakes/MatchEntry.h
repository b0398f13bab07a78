#pragma once

#include "engine/core/Event.h"

#include <optional>

/// What the player has put down for a match. Whoever leaves it, or closes the game, has lost it.
struct MatchStake {
    int previousTrophies = 0, pregameWinStreak = 0;
    int gameStartTrophyDeduct = 0; ///< The trophies of a loss: 0 or less.
    int coins = 0;
    bool coopEntry = false; ///< The last one may have been gone already, as when a lesson is played again.
};

/// The one door from the menu into a match. `MatchSetup` has described it before.
class MatchEntry {
public:
    /// Enters a match with a bot at once. One with another player waits for the room, which answers with `Enter` or
    /// with `Abort`. Whoever calls it has seen to it that the player can pay.
    static void StartGame();
    /// Takes the stake and goes to the match's scene.
    static void Enter();
    /// Back to the menu; nothing was taken.
    static void Abort();

    /// Takes the trophies of a loss, and the streak, in advance.
    static MatchStake GameStartDeductTrophies();

    /// The running match has cost one of the day's co-op entries.
    static bool HasTakenCoopEntry() { return stake && stake->coopEntry; }
    /// Hands over the stake of the running match, once. None when there is nothing to settle.
    static std::optional<MatchStake> TakeStake();

    /// The stake is taken, in the same frame.
    inline static engine::Event<> onEntered;

private:
    inline static std::optional<MatchStake> stake;
};
