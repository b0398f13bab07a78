#pragma once

#include "game/cards/chests/ChestType.h"

#include <cstdint>
#include <string>
#include <vector>

namespace engine {
class Fields;
}

/// A slot, and the won chest that waits in it. `ChestSaveContainer` changes it.
struct ChestSlotInfo {
    static constexpr Chests::ChestType noChest{-1};

    int slotId = -1; ///< -1 while it is empty.
    Chests::ChestType chestId = noChest;
    int arenaId = -1; ///< Where it was won: it holds what that arena offers.
    bool loadedFromSave = false;
    bool readyToOpen = false;
    bool inCountdown = false;            ///< It is unlocking, or queued to.
    int inQueue = -1;                    ///< Its number, if it was ever queued.
    bool isNew = false;                  ///< Not shown yet.
    std::int64_t countdownStartTime = 0; ///< UTC ticks; in the future while it is queued.
    std::string pathToSprite;
    int costToOpen = 0; ///< Gems, before its countdown.
    int timeToOpen = 0; ///< Seconds.
    /// A card in the place of the first that the catalog's chest promises.
    int specialCardGrantId = -1, specialCardGrantQuantity = -1;

    /// Time, price and picture follow from the kind of chest, whatever a file says.
    void InitializeAttributes();

    bool IsEmpty() const { return slotId == -1; }
    bool IsWaiting() const { return !IsEmpty() && !inCountdown && !readyToOpen; }
    std::int64_t CountdownEndTime() const;
    /// Of its countdown, with the wait in the queue. Below 0 once it is over.
    int TimeRemainingInSeconds() const;
    /// Gems that open it now.
    int GetCostToOpen() const;
    std::string ToString() const; ///< For the log.

    void Describe(engine::Fields& f);
};

/// The file of the slots.
struct ChestSlotInfos {
    std::vector<ChestSlotInfo> slots = std::vector<ChestSlotInfo>(4);

    void Describe(engine::Fields& f);
};
