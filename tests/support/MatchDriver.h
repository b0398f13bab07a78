#pragma once

#include "game/battle/match/GameController.h"
#include "tests/support/GameDriver.h"

namespace TDCore {
class UnitTower;
}

/// Plays matches from their descriptions, without starting the game or opening the menu.
///
///     MatchDriver match;
///     match.Start(MatchDriver::Duel());
///     match.PlayIntro();
///     match.game.Wait(10);
class MatchDriver {
public:
    enum class Visible { No, Yes }; ///< Whether the match has a camera, a HUD and effects.

    /// Makes each frame as long as one fixed step.
    MatchDriver();
    explicit MatchDriver(GameDriver::Settings settings);

    /// Returns a match in which both sides have the same five cards, and no bot plays them.
    static MatchDescription Duel(std::uint32_t seed = 1);
    static std::vector<MatchCard> Deck(std::initializer_list<int> cardIds, int level = 0);

    /// Starts the match, and plays until the boards are ready or the match is over.
    void Start(MatchDescription description, Visible seen = Visible::No);
    /// Plays until the first wave has begun.
    void PlayIntro();
    /// Returns `None` if the match is still running after this many seconds.
    MatchResult PlayToEnd(double atMostSeconds = 30 * 60);

    // The boards. These throw if they can't do what they are asked.
    /// Builds a tower of any card on a free node, at no cost.
    static TDCore::UnitTower& Build(int cardId, int node, int level = 0, bool isPlayer = true);
    static TDCore::UnitTower& TowerOn(int node, bool isPlayer = true);
    // Touches on the boards. They need a match that was started with `Visible::Yes`.
    glm::vec2 PositionOfNode(int node, bool isPlayer = true) const;
    void TapNode(int node, bool isPlayer = true) { game.Tap(PositionOfNode(node, isPlayer)); }
    void DragTower(int fromNode, int toNode) { game.Drag(PositionOfNode(fromNode), PositionOfNode(toNode)); }

    GameDriver game;
};
