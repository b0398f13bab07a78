#pragma once

#include "engine/core/Event.h"
#include "game/battle/match/MatchDescription.h"

/// Writes the description of the player's next match, `GameController::match`, from their record and cards.
class MatchSetup {
public:
    /// Sets the arena of the next match.
    static void SetArena(int arenaId);
    /// Starts to describe a match of this type. The other side is a bot, until matchmaking replaces it with a player;
    /// a rematch keeps the last opponent. If `CassetteFinder` finds a recording before `Complete` is called, the bot
    /// usually replays it. If `isSearching` is set, no recording is chosen yet, because a player may still be found.
    static void CreateOpponent(MatchType type, EventID eventId = EventID::NoEvent, bool isSearching = false);
    /// Turns the match into one between friends, without coins or trophies at stake. Call this after `CreateOpponent`.
    static void PlayWithoutStake();
    /// Copies the player's name, skills and other details from their record.
    static void DescribePlayer();
    /// Gives the player's side the selected deck.
    static void SetUserRoster();
    /// Sets the critical multiplier and the hammers that both sides start with in the next special events.
    static void SetEventOverrides(float critMultiplier, int startingHammers);

    /// Returns whether the player has a boost for matches of this type.
    static bool IsBoosted(MatchType type);

    /// Copies the player's current record and draws the seed. Call this last, right before the match.
    static void Complete();

    /// Lets a lesson change the bot that was drawn. If it returns true, no recording is searched for.
    inline static std::function<bool()> scriptOpponent;
    inline static engine::Event<> onCompleted;
    /// Whether a tester's option has changed a critical multiplier in the last call of `Complete`.
    inline static bool wasOverridden = false;

private:
    inline static float eventCriticalDamage = 1;
    inline static int eventStartingResources = MatchDescription::defaultStartingHammers;
};
