#pragma once

#include "game/battle/match/MatchResult.h"

#include <vector>

/// What kind of match is played, and on which of its devices this is. It will carry the match from the menu into the
/// match scene; until there is one, every match is a plain one on this device.
class GameController {
public:
    static bool IsMultiplayerGame() { return false; }
    /// In a match over the network one device decides hit points, deaths and rewards. Alone, this one does.
    static bool IsMasterClient() { return true; }
    /// The guest sees the board from the other side.
    static bool IsPlayerHost() { return true; }
    static bool IsCoopGame() { return false; }
    static bool IsSpecialEventGame() { return false; }
    static bool IsSpecialEvent_TrapMatch() { return false; }
    static float EventCriticalDamage() { return 1; }

    inline static std::vector<int> aiLevelPerks; ///< The card perks of the opponent.
};
