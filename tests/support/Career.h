#pragma once

#include "tests/support/GameDriver.h"

struct MatchSide;

/// Simulates a new player who pays nothing and wins half of their matches. The matches aren't played, but everything
/// around them is the game's own code: opponents, settlement, chests and upgrades. The player plays in the morning and
/// in the evening, collects free goods, and upgrades the cards of their deck first.
class Career {
public:
    struct Step {
        int day = 0;
        bool won = false;
        int trophies = 0, arena = 0, coins = 0;
        std::vector<int> cardsOwned;
        std::vector<std::string> chests, newCards, upgrades;
        float deckLevel = 0, botLevel = 0; ///< Mean levels of the five cards, as the game displays them.
        float crit = 0, botCrit = 0;
        /// The card that is closest to its next upgrade. `nearness` is the share that the player has of its copies or
        /// of its price, whichever is smaller.
        std::string nextUpgrade;
        float nearness = 0;
        int gems = 0;             ///< The player never spends any.
        int coinsEarned = 0;      ///< During the match and after it, before any upgrades.
        int cheapestCardDeal = 0; ///< Price in coins.
    };

    /// Simulates this many matches in a game that has started, and returns a step for each.
    static std::vector<Step> Play(int matches, int matchesPerDay);

    /// Wins one match. Starts in the menu and returns to it.
    static void WinAMatch(GameDriver& game);

    /// Returns sources of free goods, by name. Each function collects what is available now, through the rules that the
    /// menu uses.
    static std::vector<std::pair<std::string, std::function<void()>>> Sources();
    static constexpr int minFighters = 3; ///< The minimum number of fighters in the deck.
    static void UpgradeAndChooseDeck(Step& step);
    static float MeanLevel(const MatchSide& side);
};
