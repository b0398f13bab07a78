#pragma once

#include "tests/support/GameDriver.h"

struct MatchSide;

/// A new player who pays nothing and wins half of his matches. They aren't fought, but all around them is the game's
/// own: opponents, settlement, chests and upgrades. He plays mornings and evenings, collects all that is free, keeps
/// his highest cards in the deck, and spends his coins on those first.
class Career {
public:
    struct Step {
        int day = 0;
        bool won = false;
        int trophies = 0, arena = 0, coins = 0;
        std::vector<int> cardsOwned;
        std::vector<std::string> chests, newCards, upgrades;
        float deckLevel = 0, botLevel = 0; ///< Means of the five, as their windows show them.
        float crit = 0, botCrit = 0;
        /// The card that is nearest to its upgrade, and the share that he has of its copies or its price, whichever is
        /// less.
        std::string nextUpgrade;
        float nearness = 0;
        int gems = 0;             ///< He spends none.
        int coinsEarned = 0;      ///< By this match, its chests and the gift.
        int cheapestCardDeal = 0; ///< Coins.
    };

    /// The game has started.
    static std::vector<Step> Play(int matches, int matchesPerDay);

    /// One match, from the open menu until it is open again.
    static void WinAMatch(GameDriver& game);

    /// Each takes all that one place has for him now, by the rules that the menu calls.
    static std::vector<std::pair<std::string, std::function<void()>>> Sources();
    static constexpr int minFighters = 3; ///< In his deck.
    static void UpgradeAndChooseDeck(Step& step);
    static float MeanLevel(const MatchSide& side);
};
