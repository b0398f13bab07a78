#pragma once

#include "game/battle/match/GameController.h"
#include "tests/support/GameDriver.h"

/// Plays matches from their descriptions, without the start of the game and without the menu.
///
///     MatchDriver match;
///     match.Start(MatchDriver::Duel());
///     match.PlayIntro();
///     match.game.Wait(10);
class MatchDriver {
public:
    enum class Seen { No, Yes }; ///< With camera, HUD and effects.

    /// A frame is one fixed step.
    MatchDriver();
    explicit MatchDriver(GameDriver::Settings settings);

    /// Both sides have the same five plain cards, and nobody plays them.
    static MatchDescription Duel(std::uint32_t seed = 1);
    static std::vector<MatchCard> Deck(std::initializer_list<int> cardIds, int level = 0);

    /// Plays until the boards are ready, or the match has ended before.
    void Start(MatchDescription description, Seen seen = Seen::No);
    /// Until the first wave has begun.
    void PlayIntro();
    /// `None` when the match still runs after so many seconds.
    MatchResult PlayToEnd(double atMostSeconds = 30 * 60);

    GameDriver game;
};
