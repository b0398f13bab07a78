#pragma once

#include "game/cards/chests/ChestType.h"

#include <cstdint>
#include <string>
#include <vector>

namespace engine {
class Fields;
}

/// A slot, and the chest in it. Only `ChestSaveContainer` changes slots.
struct ChestSlotInfo {
    static constexpr Chests::ChestType noChest{-1};

    int slotId = -1; ///< -1 if the slot is empty.
    Chests::ChestType chestId = noChest;
    int arenaId = -1; ///< The arena that determines the chest's contents.
    bool loadedFromSave = false;
    bool readyToOpen = false;
    bool inCountdown = false;            ///< Whether the chest is being unlocked or is queued.
    int inQueue = -1;                    ///< 0 or more if the chest was ever queued, otherwise -1.
    bool isNew = false;                  ///< Whether the player hasn't seen the chest yet.
    std::int64_t countdownStartTime = 0; ///< In UTC ticks. In the future while the chest is queued.
    std::string pathToSprite;
    int costToOpen = 0; ///< In gems, before the countdown has started.
    int timeToOpen = 0; ///< In seconds.
    /// If set, the chest guarantees this card, whatever the catalog says.
    int specialCardGrantId = -1, specialCardGrantQuantity = -1;

    /// Sets time, price and picture for this type of chest, whatever a file says.
    void InitializeAttributes();

    bool IsEmpty() const { return slotId == -1; }
    bool IsWaiting() const { return !IsEmpty() && !inCountdown && !readyToOpen; }
    std::int64_t CountdownEndTime() const;
    /// Returns the seconds until the countdown ends, including the time in the queue. 0 or less when it is over.
    int TimeRemainingInSeconds() const;
    /// Returns how many gems it costs to open the chest early.
    int GetCostToOpen() const;
    std::string ToString() const; ///< For the log.

    void Describe(engine::Fields& f);
};

/// The content of the slots' file.
struct ChestSlotInfos {
    std::vector<ChestSlotInfo> slots = std::vector<ChestSlotInfo>(4);

    void Describe(engine::Fields& f);
};
