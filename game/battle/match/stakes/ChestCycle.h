#pragma once

#include <functional>
#include <optional>

/// The chests that wins bring, one after the other in a fixed order.
class ChestCycle {
public:
    struct Grant {
        std::optional<int> chestType; ///< Of the one that the player got.
        bool slotsFull = false;       ///< There was no room: it stays due for the next win.
    };
    /// Gives the player the next one.
    static Grant DetermineAndGrantReward(int arenaId);

    /// Puts a chest into a free slot; false when there is none. While nobody keeps slots, the cycle stands still.
    inline static std::function<bool(int chestType, int arenaId)> putIntoSlot;
};
