#pragma once

#include "game/battle/match/GameController.h"
#include "tests/support/GameDriver.h"

namespace TDCore {
class UnitTower;
}

/// Plays matches from their descriptions, without the start of the game and without the menu.
///
///     MatchDriver match;
///     match.Start(MatchDriver::Duel());
///     match.PlayIntro();
///     match.game.Wait(10);
class MatchDriver {
public:
    enum class Visible { No, Yes }; ///< With camera, HUD and effects.

    /// A frame is one fixed step.
    MatchDriver();
    explicit MatchDriver(GameDriver::Settings settings);

    /// Both sides have the same five plain cards, and nobody plays them.
    static MatchDescription Duel(std::uint32_t seed = 1);
    static std::vector<MatchCard> Deck(std::initializer_list<int> cardIds, int level = 0);

    /// Plays until the boards are ready, or the match has ended before.
    void Start(MatchDescription description, Visible seen = Visible::No);
    /// Until the first wave has begun.
    void PlayIntro();
    /// `None` when the match still runs after so many seconds.
    MatchResult PlayToEnd(double atMostSeconds = 30 * 60);

    // The boards. What a call can't do, it throws.
    /// Puts a tower of any card on a free node, for nothing.
    static TDCore::UnitTower& Build(int cardId, int node, int level = 0, bool isPlayer = true);
    static TDCore::UnitTower& TowerOn(int node, bool isPlayer = true);
    // The player's finger, in a match that is seen.
    glm::vec2 PositionOfNode(int node, bool isPlayer = true) const;
    void TapNode(int node, bool isPlayer = true) { game.Tap(PositionOfNode(node, isPlayer)); }
    void DragTower(int fromNode, int toNode) { game.Drag(PositionOfNode(fromNode), PositionOfNode(toNode)); }

    GameDriver game;
};
