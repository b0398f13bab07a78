#pragma once

#include "game/cards/chests/ChestType.h"

#include <functional>
#include <optional>

/// The chests that wins bring, one after the other in a fixed order.
class ChestCycle {
public:
    struct Grant {
        std::optional<Chests::ChestType> chestType; ///< Of the one that the player got.
        bool slotsFull = false;                     ///< There was no room: it stays due for the next win.
    };
    /// Gives the player the next one.
    static Grant DetermineAndGrantReward(int arenaId);
    /// The one that is due after so many more were given.
    static Chests::ChestType Upcoming(int later = 0);

    /// Puts a chest into a free slot; false when there is none, or today's chests are all won.
    static std::function<bool(Chests::ChestType type, int arenaId)> putIntoSlot;
    /// A lesson may name the chest that comes in the place of the one at this position of the cycle.
    inline static std::function<std::optional<Chests::ChestType>(int position)> overrideChest;
};
