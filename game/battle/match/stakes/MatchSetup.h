#pragma once

#include "game/battle/match/MatchDescription.h"
#include "engine/core/Event.h"

/// Writes the description of the player's next match, `GameController::match`, from his record and his collection.
class MatchSetup {
public:
    /// The arena that the next matches are played for. Without a choice it is the highest that he can play.
    static void SetArena(int arenaId);
    /// Begins a match of this kind. Its opponent is a bot, until a search puts a player in its place; a rematch keeps
    /// the last one. The bot becomes a replay if `CassetteFinder` finds one before the match is completed. While the
    /// player still sees a search he doesn't yet: the match that ends it creates its opponent anew.
    static void CreateOpponent(MatchType type, EventID eventId = EventID::NoEvent, bool isSearching = false);
    /// After that, for friends who meet by a code.
    static void PlayWithoutStake();
    /// Name, skills and all else that the record says of the player now.
    static void DescribePlayer();
    /// The selected deck becomes the player's.
    static void SetUserRoster();
    /// What both sides have in the special events to come, in the place of their own.
    static void SetEventOverrides(float critMultiplier, int startingHammers);

    /// Matches of this kind pay double just now.
    static bool IsBoosted(MatchType type);

    /// Copies what the record says now, and rolls the seed: the last thing before the match.
    static void Complete();

    /// A lesson may change the bot that was drawn. True when it has settled who he is: no recording is looked for.
    inline static std::function<bool()> scriptOpponent;
    inline static engine::Event<> onCompleted;
    /// A tester has changed the numbers of the match that was completed last.
    inline static bool wasOverridden = false;

private:
    inline static float eventCriticalDamage = 1;
    inline static int eventStartingResources = MatchDescription::defaultStartingHammers;
};
