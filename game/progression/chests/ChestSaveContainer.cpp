/*
 * Keeps the chest slots in memory and in their file, and moves each chest from won through
 * countdown and ready to opened. Slots() loads the file on first use, and the other readers go
 * through it; chestSlotInfos without a value means that reading failed. Changes end in
 * SaveChestSlots, which writes the file, asks for an upload, renews the notifications and raises
 * OnSlotsChanged. OnUpdate ends countdowns, whereas OpenWaitingChests opens chests without them,
 * up to a daily limit held in the player's counters.
 */
#include "game/progression/chests/ChestSaveContainer.h"

#include "game/core/NbGameManager.h"
#include "game/core/time/Calendar.h"
#include "game/economy/Price.h"
#include "game/persistence/files/FileSave.h"
#include "game/persistence/files/Salvage.h"
#include "game/persistence/prefs/NbPrefs.h"
#include "game/persistence/record/UserData.h"
#include "game/persistence/record/fields/CounterFields.h"
#include "game/persistence/transfer/SavedProgress.h"
#include "game/progression/chests/ChestNotices.h"
#include "game/progression/chests/ChestReports.h"
#include "game/progression/chests/Chests.h"
#include "game/progression/chests/GoalChests.h"
#include "game/stats/GameStatTracker.h"

#include <algorithm>

using engine::Clock;

static CounterFields& Counters() { return UserData::Instance()->userDataInfo.counters; }

// ---------------------------------------------------------------- the contents of the slots

const std::vector<ChestSlotInfo>& ChestSaveContainer::Slots() {
    static const std::vector<ChestSlotInfo> none;
    // Tried once only: after a failure triedReading stays set, so later calls return `none` until
    // RetryReading is called.
    if (!triedReading) ReadChestDataFromMemory();
    return chestSlotInfos ? chestSlotInfos->slots : none;
}

const ChestSlotInfo& ChestSaveContainer::Slot(int slotId) {
    // Static, so that the returned reference stays valid.
    static const ChestSlotInfo empty;
    return slotId >= 0 && slotId < std::ssize(Slots()) ? Slots()[slotId] : empty;
}

// The check through Slot also covers ids out of range and a file that wasn't read, so
// chestSlotInfos is dereferenced only when it has a value.
ChestSlotInfo* ChestSaveContainer::Occupied(int slotId) {
    return Slot(slotId).IsEmpty() ? nullptr : &chestSlotInfos->slots[slotId];
}

int ChestSaveContainer::NumEmptySlots() {
    // Counting comes first because Slots() may load the file, on which the next test depends.
    const auto empty = std::ranges::count_if(Slots(), &ChestSlotInfo::IsEmpty);
    return chestSlotInfos ? static_cast<int>(empty) : -1;
}

int ChestSaveContainer::NumOccupiedSlots() {
    const int empty = NumEmptySlots();
    return empty < 0 ? -1 : static_cast<int>(Slots().size()) - empty;
}

bool ChestSaveContainer::HasAnyCountdown() { return std::ranges::any_of(Slots(), &ChestSlotInfo::inCountdown); }

bool ChestSaveContainer::ChestInSlot(int slotId, Chests::ChestType type) {
    return !Slot(slotId).IsEmpty() && (type == ChestSlotInfo::noChest || Slot(slotId).chestId == type);
}

// ---------------------------------------------------------------- winning and opening

ChestSlotInfo ChestSaveContainer::CreateChestSlotInfo(Chests::ChestType type, int arenaId) {
    ChestSlotInfo chest{.chestId = type, .arenaId = arenaId};
    chest.InitializeAttributes();
    return chest;
}

bool ChestSaveContainer::AddChestToChestSlot(ChestSlotInfo chest) {
    const auto free = std::ranges::find_if(Slots(), &ChestSlotInfo::IsEmpty);
    // A slotId other than -1 means the chest already has a place, so it isn't added twice. Without
    // a readable file there is no free slot either, and chestSlotInfos isn't touched.
    if (free == Slots().end() || chest.slotId != -1 || chest.chestId == ChestSlotInfo::noChest) return false;
    chest.slotId = static_cast<int>(free - Slots().begin());
    chest.isNew = true;
    chestSlotInfos->slots[chest.slotId] = chest;
    Report::ChestWon(chest.chestId, chest.arenaId);
    SaveChestSlots();
    return true;
}

void ChestSaveContainer::MarkSeen(int slotId) {
    // Saves only when the flag was really set, since each save also writes the file and requests
    // an upload.
    if (ChestSlotInfo* slot = Occupied(slotId); slot != nullptr && std::exchange(slot->isNew, false)) SaveChestSlots();
}

static const ChestInfo* ChestOf(const ChestSlotInfo& slot) {
    return slot.IsEmpty() ? nullptr : Chests::GetChestInfo(slot.chestId, slot.arenaId);
}

bool ChestSaveContainer::OpenChest(int slotId, bool giveGems) {
    const ChestInfo* listed = ChestOf(Slot(slotId));
    if (listed == nullptr) return false;
    // The slot is emptied and saved before the contents are granted, so an interruption can't
    // leave a chest that opens a second time. The copy keeps the data needed below.
    const ChestSlotInfo slot = std::exchange(*Occupied(slotId), {});
    Chests::chestsFullReminderShown = false;
    SaveChestSlots();

    // A copy, so that the card promised by this slot doesn't stay in the shared catalog record.
    ChestInfo chest = *listed;
    if (slot.specialCardGrantId >= 0 && slot.specialCardGrantQuantity > 0) {
        const auto replaceFirst = [](std::vector<int>& list, int value) {
            (list.empty() ? list.emplace_back() : list.front()) = value;
        };
        // Replaces the first promised card, or adds it if there is none; further ones stay.
        replaceFirst(chest.specialCardGrantId, slot.specialCardGrantId);
        replaceFirst(chest.specialCardGrantQuantity, slot.specialCardGrantQuantity);
    }
    Chests::OpenChest(std::move(chest), slot.arenaId, giveGems, Chests::ChestOrigin::ChestSlot);
    return true;
}

bool ChestSaveContainer::PurchaseChest(int slotId) {
    // A copy, because the calls below change the slot and finally empty it.
    const ChestSlotInfo slot = Slot(slotId);
    const int price = slot.GetCostToOpen();
    UserData& player = *UserData::Instance();
    // Pay stands last, so gems are taken only after all other conditions hold.
    if (ChestOf(slot) == nullptr || slot.readyToOpen || !Pay(Price::Gems(price))) return false;
    if (slot.inCountdown) {
        // This shifts the queue without saving; FinishCountdown saves both changes.
        SpeedUpQueueChests(slot);
        FinishCountdown(slotId);
        NbPrefs::SetInt("tutChestcomplete", 1);
        Report::ChestSpedUp(slot.chestId, slot.arenaId, price);
    } else {
        Report::ChestBought(slot.chestId, player.Arena(), price, false);
    }
    return OpenChest(slotId, false);
}

// ---------------------------------------------------------------- unlocking

void ChestSaveContainer::StartCountdown(int slotId) {
    if (!Slot(slotId).IsWaiting() || HasAnyCountdown()) return;
    ChestSlotInfo& slot = *Occupied(slotId);
    slot.countdownStartTime = NbGameManager::GetUtcNowTicks();
    slot.inCountdown = true;
    SaveChestSlots();
}

void ChestSaveContainer::QueueChest(int slotId) {
    if (!Slot(slotId).IsWaiting()) return;
    ChestSlotInfo& slot = *Occupied(slotId);
    // The start lies in the future: if the last countdown has 600 seconds left, this one starts in
    // 600 seconds. The slot counts as in countdown from now on, although its own time hasn't
    // begun.
    slot.countdownStartTime =
        NbGameManager::GetUtcNowTicks() + QueueNextChestStartTimeSeconds() * Clock::ticksPerSecond;
    slot.inQueue = QueueNumber();
    slot.inCountdown = true;
    SaveChestSlots();
}

void ChestSaveContainer::SpeedUpCountdown(int slotId) {
    if (!Slot(slotId).inCountdown) return;
    // Moving the start back brings the end closer. If the end is then past, OnUpdate finishes the
    // countdown.
    Occupied(slotId)->countdownStartTime -= speedUpMinutes * Clock::ticksPerMinute;
    SaveChestSlots();
}

void ChestSaveContainer::FinishCountdown(int slotId) {
    if (!Slot(slotId).inCountdown) return;
    ChestSlotInfo& slot = *Occupied(slotId);
    slot.readyToOpen = true;
    slot.inCountdown = false;
    GameStatTracker::UnlockChest(static_cast<int>(slot.chestId));
    SaveChestSlots();
}

/// Lets the queued chests behind `gone` start earlier, because `gone` is opened before its time.
void ChestSaveContainer::SpeedUpQueueChests(const ChestSlotInfo& gone) {
    // A queued chest can have more time left than it needs, as its wait counts too, but only its
    // own duration drops out of the queue. With 28800 seconds to open, 10000 left shift the others
    // by 10000, and 40000 left by 28800.
    const int seconds = std::clamp(gone.TimeRemainingInSeconds(), 0, gone.timeToOpen);
    for (ChestSlotInfo& slot : chestSlotInfos->slots)
        if (slot.inCountdown && slot.inQueue >= 0 && slot.countdownStartTime > gone.countdownStartTime)
            slot.countdownStartTime -= seconds * Clock::ticksPerSecond;
}

int ChestSaveContainer::QueueNumber() {
    return static_cast<int>(
        std::ranges::count_if(Slots(), [](const ChestSlotInfo& slot) { return slot.inQueue >= 0; }));
}

int ChestSaveContainer::QueueNextChestStartTimeSeconds() {
    // Starting from 0 means that countdowns already past their end don't give a negative wait.
    int seconds = 0;
    for (const ChestSlotInfo& slot : Slots())
        if (slot.inCountdown) seconds = std::max(seconds, slot.TimeRemainingInSeconds());
    return seconds;
}

// ---------------------------------------------------------------- chests that open by themselves

int ChestSaveContainer::ChestUnlocksToday() { return Counters().chestUnlocksToday; }
std::int64_t ChestSaveContainer::NextDailyChestResetTicks() { return Counters().nextDailyChestResetTicks; }

bool ChestSaveContainer::CheckForDailyChestReset() {
    constexpr double secondsOfDay = 86400;
    // The next reset is a coming midnight, so it can't properly be more than one day ahead.
    Calendar::CorrectIfAhead(Counters().nextDailyChestResetTicks, secondsOfDay);
    const engine::DateTime now = NbGameManager::GetUtcNow();
    if (now.ticks < NextDailyChestResetTicks()) return false;
    Counters().chestUnlocksToday = 0;
    // The limit follows the calendar day: after a reset at 15:00 UTC the next comes at 00:00, nine
    // hours later. Several missed days make a single reset.
    Counters().nextDailyChestResetTicks = now.Midnight().AddDays(1).ticks;
    UserData::Instance()->SaveUserData(true);
    return true;
}

bool ChestSaveContainer::CanClaimMoreChests() {
    // Without this, yesterday's count could still block a chest today.
    CheckForDailyChestReset();
    return ChestUnlocksToday() < NbGameManager::settings.dailyChestUnlocks;
}

void ChestSaveContainer::OpenWaitingChests() {
    CheckForDailyChestReset();
    RetryReading();
    // The ids are collected first because opening a chest changes the slots. With a limit of 4 and
    // 2 unlocks today, at most 2 are picked; chests missing from the catalog don't use up the
    // limit.
    std::vector<int> picked;
    for (const ChestSlotInfo& slot : Slots())
        if (ChestOf(slot) != nullptr &&
            ChestUnlocksToday() + std::ssize(picked) < NbGameManager::settings.dailyChestUnlocks)
            picked.push_back(slot.slotId);

    // Exists only if more than one chest will open, goal chests included, and lasts until the end
    // of the function so that it covers them all.
    std::optional<Chests::SkipChestOpening> several;
    if (std::ssize(picked) + GoalChests::RedeemableChests() > 1) several.emplace();
    for (const int slotId : picked) {
        // Counted and saved before opening, so an interruption can't yield a chest beyond the
        // limit.
        ++Counters().chestUnlocksToday;
        UserData::Instance()->SaveUserData(true);
        OpenChest(slotId, true);
    }
    GoalChests::Redeem(GoalChests::RedeemableChests());
}

// ---------------------------------------------------------------- the file

void ChestSaveContainer::ReadChestDataFromMemory() {
    // Set before reading, so that a failure counts as an attempt too. If parsing throws,
    // chestSlotInfos keeps what it had: nothing at first, or the earlier slots on a reload.
    triedReading = true;
    try {
        if (const auto json = FileLoad::LoadString(FileType::Chests)) SetChestsFromJson(*json);
        else chestSlotInfos.emplace();
    } catch (...) {
        engine::Log::CurrentException("The chest slots");
    }
}

void ChestSaveContainer::RetryReading() {
    if (!chestSlotInfos) ReadChestDataFromMemory();
}

void ChestSaveContainer::SetChestsFromJson(const std::string& json) {
    WrongValues wrong;
    chestSlotInfos = Salvage<ChestSlotInfos>(FileType::Chests, json, wrong);
    for (int index = 0; ChestSlotInfo & slot : chestSlotInfos->slots) {
        if (slot.IsEmpty() || slot.chestId == ChestSlotInfo::noChest) {
            slot = {};
        } else {
            // The position in the list decides the id, and InitializeAttributes replaces the saved
            // durations and costs with the current ones.
            slot.slotId = index;
            slot.loadedFromSave = true;
            slot.InitializeAttributes();
        }
        ++index;
    }
    if (wrong.all.empty()) return;
    // The old file has to be kept before SaveChestSlots overwrites it with the corrected slots.
    wrong.KeepFileAndNotify(FileType::Chests);
    SaveChestSlots();
}

std::string ChestSaveContainer::GetChestsAsJson() {
    // Called for its side effect of loading the file. If that failed, value() throws, which keeps
    // SaveChestSlots from overwriting an unreadable file.
    Slots();
    return engine::ToJson(chestSlotInfos.value());
}

void ChestSaveContainer::SaveChestSlots() {
    FileSave::Save(FileType::Chests, GetChestsAsJson());
    FileSave::OnUploadRequested(FileType::Chests);
    ChestNotices::ScheduleUnlocks(Slots());
    OnSlotsChanged();
}

void ChestSaveContainer::ClearChestSlots() {
    chestSlotInfos.emplace();
    // Must be set before saving: otherwise Slots() would load the old file and bring the chests
    // back.
    triedReading = true;
    SaveChestSlots();
}

/// Returns the longest time that the chests before a queued one can take, in seconds.
static int LongestQueue(const std::vector<ChestSlotInfo>& slots, const ChestSlotInfo& queued) {
    int seconds = 0;
    for (const ChestSlotInfo& other : slots)
        if (other.inCountdown && other.countdownStartTime < queued.countdownStartTime) seconds += other.timeToOpen;
    return seconds;
}

void ChestSaveContainer::OnUpdate() {
    // Doesn't load the file itself; there is nothing to update until something else has.
    if (!chestSlotInfos) return;
    for (ChestSlotInfo& slot : chestSlotInfos->slots) {
        if (!slot.inCountdown) continue;
        // Comes before the correction below, which may remove the very excess that this reports.
        Report::CheckChestTimer(slot);
        // A start may lie ahead by no more than the durations of the chests before it: with 3 and
        // 8 hours before it, 39600 seconds. For the first chest the bound is 0.
        if (Calendar::CorrectIfAhead(slot.countdownStartTime, LongestQueue(chestSlotInfos->slots, slot)))
            SaveChestSlots();
        if (slot.TimeRemainingInSeconds() < 0) FinishCountdown(slot.slotId);
    }
}

void ChestSaveContainer::OnAppFocus(bool focused) {
    // IsEmpty is also true if the file can't be read, so no reminder is scheduled then.
    if (IsEmpty() || HasAnyCountdown()) ChestNotices::CancelReminder();
    else if (!focused) ChestNotices::ScheduleReminder();
}

static void ReloadChestSlots() {
    ChestSaveContainer& chests = *ChestSaveContainer::Instance();
    // Reads directly, since RetryReading would skip the file when slots are already loaded.
    // SaveChestSlots isn't used, as it would write and upload again what has just been read; its
    // last two steps are repeated here instead.
    chests.ReadChestDataFromMemory();
    ChestNotices::ScheduleUnlocks(chests.Slots());
    chests.OnSlotsChanged();
}
static const SavedProgress::Owner chestFile{FileType::Chests, &engine::FromJson<ChestSlotInfos>, &ReloadChestSlots};
