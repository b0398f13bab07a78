#pragma once

#include "game/battle/board/TowerIDs.h"
#include "game/battle/board/TowerManager.h"
#include "tests/support/MatchDriver.h"

/// A running match in which no creep ever comes.
class MatchWithoutCreeps : public MatchDriver {
public:
    explicit MatchWithoutCreeps(MatchDescription description = Duel());
    ~MatchWithoutCreeps();

    /// Drops the tower of one node on that of another, from code.
    static bool Merge(int from, int to, bool isPlayer = true);
    static void Clear();
    /// What stands on a board, such as "0:Flame*1 7:Wolf*3": node, card, stars. `*2` alone for a card of the deck.
    static std::string Towers(bool isPlayer = true, bool nameDeckCards = true);

    std::vector<std::string> recorded; ///< The lines that the recorder got.
    std::vector<std::string> messages; ///< What the player was told.
};
