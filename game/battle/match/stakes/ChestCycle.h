#pragma once

#include "game/cards/chests/ChestType.h"

#include <functional>
#include <optional>

/// The chests that players get for wins, in a fixed order.
class ChestCycle {
public:
    struct Grant {
        std::optional<Chests::ChestType> chestType; ///< The chest that the player got.
        /// Whether the chest wasn't given, because no slot was free or today's limit was reached.
        bool slotsFull = false;
    };
    /// Gives the player the next chest.
    static Grant DetermineAndGrantReward(int arenaId);
    /// Returns the chest that will be due after `later` more chests.
    static Chests::ChestType Upcoming(int later = 0);

    /// Puts a chest into a free slot. Returns false if there is none, or if today's limit is reached.
    static std::function<bool(Chests::ChestType type, int arenaId)> putIntoSlot;
    /// Lets a lesson replace the chest at this position of the cycle.
    inline static std::function<std::optional<Chests::ChestType>(int position)> overrideChest;
};
