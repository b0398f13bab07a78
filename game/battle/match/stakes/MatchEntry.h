#pragma once

#include "engine/core/Event.h"

#include <optional>

namespace engine {
class Fields;
}

/// What the player has staked on a match. Leaving the match or closing the game forfeits it, unless the opponent has
/// lost the duel first.
struct MatchStake {
    int previousTrophies = 0, pregameWinStreak = 0;
    int gameStartTrophyDeduct = 0; ///< The change in trophies for a loss: 0 or less.
    int coins = 0;
    bool coopEntry = false; ///< Whether a co-op entry was paid. Replaying a lesson doesn't need one.

    void Describe(engine::Fields& f);
};

/// Starts the player's own matches. `MatchSetup` must have described the match before.
class MatchEntry {
public:
    /// Enters a match with a bot immediately. A match with another player is entered with `Enter`, once the room
    /// is ready. Check that the player can pay before you call this.
    static void StartGame();
    /// Takes the stake and loads the match's scene.
    static void Enter();
    /// Returns to the menu without taking anything.
    static void Abort();

    /// Before a duel for trophies, takes the win streak and the trophies that a loss costs. Returns the stake.
    static MatchStake GameStartDeductTrophies();

    /// Returns whether the player's own match is being loaded or played.
    static bool IsRunning() { return stake.has_value(); }
    /// Returns whether the running match has cost one of the day's co-op entries.
    static bool HasTakenCoopEntry() { return stake && stake->coopEntry; }
    /// Returns the stake of the running match and forgets it. Returns nothing if there is nothing left to settle.
    static std::optional<MatchStake> TakeStake();

    /// Raised in the frame in which the stake is taken.
    inline static engine::Event<> onEntered;

private:
    inline static std::optional<MatchStake> stake;
};
