#pragma once

#include "game/battle/board/TowerIDs.h"
#include "game/battle/board/TowerManager.h"
#include "tests/support/MatchDriver.h"

/// A running match without waves.
class MatchWithoutCreeps : public MatchDriver {
public:
    explicit MatchWithoutCreeps(MatchDescription description = Duel());
    ~MatchWithoutCreeps();

    /// Merges the tower on node `from` into the one on node `to`, without dragging it.
    static bool Merge(int from, int to, bool isPlayer = true);
    static void Clear();
    /// Lists a board's towers as node, card and stars, such as "0:Flame*1 7:Wolf*3". Without `nameDeckCards`, cards of
    /// the deck have no name: "0:*1".
    static std::string Towers(bool isPlayer = true, bool nameDeckCards = true);

    std::vector<std::string> recorded; ///< The actions that were given to the `CassetteRecorder`.
    std::vector<std::string> messages; ///< The popup messages that the player was shown.
};
