#pragma once

#include "game/core/singletons/Singleton.h"
#include "game/progression/chests/ChestSlotInfo.h"

#include <optional>

/// The slots in which won chests wait. With the setting `autoOpenChests` they only wait until the menu is back, and a
/// day has a few of them; without it each has to be unlocked, which takes hours or gems.
///
/// The file is read when it is first needed. While the disk doesn't give it out there are no slots, and nothing is
/// written. What doesn't fit the state of a slot is nothing.
class ChestSaveContainer : public Singleton<ChestSaveContainer> {
public:
    static constexpr int speedUpMinutes = 30;

    // ------------------------------------------------ what is in them
    const std::vector<ChestSlotInfo>& Slots();
    /// One that doesn't exist is empty.
    const ChestSlotInfo& Slot(int slotId);
    int NumEmptySlots(); ///< -1 when the file can't be read, and so is the next.
    int NumOccupiedSlots();
    bool IsEmpty() { return NumOccupiedSlots() <= 0; }
    bool SlotsFull() { return NumEmptySlots() == 0; }
    bool HasAnyCountdown();
    /// Without a kind, any chest.
    bool ChestInSlot(int slotId, Chests::ChestType type = ChestSlotInfo::noChest);
    /// A chest has come, gone or changed.
    inline static engine::Event<> OnSlotsChanged;

    // ------------------------------------------------ winning and opening
    static ChestSlotInfo CreateChestSlotInfo(Chests::ChestType type, int arenaId);
    /// Into the first free slot. False when there is none.
    bool AddChestToChestSlot(ChestSlotInfo chest);
    void MarkSeen(int slotId);
    /// Whatever its countdown says. False when the catalog lacks the chest: it stays.
    bool OpenChest(int slotId, bool giveGems);
    /// For gems. False, and nothing is taken, when the player lacks them or there is nothing to pay for.
    bool PurchaseChest(int slotId);

    // ------------------------------------------------ unlocking
    void StartCountdown(int slotId);
    /// It begins when the last of the others ends.
    void QueueChest(int slotId);
    void SpeedUpCountdown(int slotId);
    void FinishCountdown(int slotId);
    int QueueNumber();                    ///< How many chests were queued.
    int QueueNextChestStartTimeSeconds(); ///< Until the last countdown ends.

    // ------------------------------------------------ chests that open by themselves
    bool CanClaimMoreChests();
    /// A day ends at midnight UTC. True when a new one has begun.
    static bool CheckForDailyChestReset();
    static int ChestUnlocksToday();
    static std::int64_t NextDailyChestResetTicks();
    /// As many as today still allows, and all goal chests that the tickets pay for.
    void OpenWaitingChests();

    // ------------------------------------------------ the file
    void ReadChestDataFromMemory();
    /// Reads it again if the disk didn't give it out last time.
    void RetryReading();
    std::string GetChestsAsJson();
    void ClearChestSlots();

    /// Chests become ready by the clock, whatever is on the screen.
    void OnUpdate() override;
    void OnAppFocus(bool focused) override;

private:
    ChestSlotInfo* Occupied(int slotId);
    void SetChestsFromJson(const std::string& json);
    void SaveChestSlots();
    void SpeedUpQueueChests(const ChestSlotInfo& gone);

    std::optional<ChestSlotInfos> chestSlotInfos;
    bool triedReading = false;
};
