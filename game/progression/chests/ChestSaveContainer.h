#pragma once

#include "game/core/singletons/Singleton.h"
#include "game/progression/chests/ChestSlotInfo.h"

#include <optional>

/// The slots for chests that the player has won. If the setting `autoOpenChests` is on, they only wait there until the
/// player is back in the menu, and only a few can be opened per day. If it is off, each chest has to be unlocked, which
/// takes time or gems.
///
/// The file is loaded when it is first needed. If it can't be read, there are no slots. Calls that don't fit a slot's
/// state do nothing.
class ChestSaveContainer : public Singleton<ChestSaveContainer> {
public:
    static constexpr int speedUpMinutes = 30;

    // ------------------------------------------------ the contents of the slots
    const std::vector<ChestSlotInfo>& Slots();
    /// Returns an empty slot if there is none with this id.
    const ChestSlotInfo& Slot(int slotId);
    /// These two return -1 if the file can't be read.
    int NumEmptySlots();
    int NumOccupiedSlots();
    bool IsEmpty() { return NumOccupiedSlots() <= 0; }
    bool SlotsFull() { return NumEmptySlots() == 0; }
    bool HasAnyCountdown();
    /// If `type` isn't set, any chest counts.
    bool ChestInSlot(int slotId, Chests::ChestType type = ChestSlotInfo::noChest);
    /// Raised when the slots may have changed.
    inline static engine::Event<> OnSlotsChanged;

    // ------------------------------------------------ winning and opening
    static ChestSlotInfo CreateChestSlotInfo(Chests::ChestType type, int arenaId);
    /// Puts the chest into the first free slot. Returns false if it can't.
    bool AddChestToChestSlot(ChestSlotInfo chest);
    void MarkSeen(int slotId);
    /// Opens the chest, whatever its countdown says. Returns false, and keeps it, if it isn't in the catalog.
    bool OpenChest(int slotId, bool giveGems);
    /// Opens the chest for gems. Returns false, without taking any, if the player doesn't have enough or there is
    /// nothing to pay for.
    bool PurchaseChest(int slotId);

    // ------------------------------------------------ unlocking
    void StartCountdown(int slotId);
    /// Starts unlocking this chest after all the others have finished.
    void QueueChest(int slotId);
    void SpeedUpCountdown(int slotId);
    void FinishCountdown(int slotId);
    int QueueNumber();                    ///< How many chests in the slots have ever been queued.
    int QueueNextChestStartTimeSeconds(); ///< Seconds until the last countdown ends.

    // ------------------------------------------------ chests that open by themselves
    bool CanClaimMoreChests();
    /// Starts a new day if midnight UTC has passed, and returns whether it did.
    static bool CheckForDailyChestReset();
    static int ChestUnlocksToday();
    static std::int64_t NextDailyChestResetTicks();
    /// Opens as many chests as today's limit allows, and all goal chests that the player's tickets pay for.
    void OpenWaitingChests();

    // ------------------------------------------------ the file
    void ReadChestDataFromMemory();
    /// Reads the file if that hasn't succeeded yet.
    void RetryReading();
    std::string GetChestsAsJson();
    void ClearChestSlots();

    /// Marks chests as ready when their time is over, whatever screen is open.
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
