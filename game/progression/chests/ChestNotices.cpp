/*
 * Turns the state of the chest slots and the free chest timer into local notifications. Each kind
 * has a type, by which its notifications are cancelled, and a tag, from which its texts are found.
 * Scheduling cancels the same kind first, so repeated calls don't pile up.
 */
#include "game/progression/chests/ChestNotices.h"

#include "game/notifications/NotificationSetup.h"
#include "game/notifications/NotificationsManager.h"
#include "game/progression/chests/ChestSlotInfo.h"

namespace {

struct Kind {
    std::string type;
    std::string tag; ///< The start of its text tags, which continue with "Title" or "Message".
};
const Kind unlock{"ChestUnlock", "notifChestAvailable"};
const Kind reminder{"ChestReminder", "notifForgotChest"};
const Kind freeChest{"ChestFree", "notifFreeChest"};

constexpr int reminderSeconds = 300;
/// Chests that unlock sooner get no notification, since the player probably stays in the game.
constexpr int shortestUnlockSeconds = 10;

void Cancel(const Kind& kind) { NotificationsManager::CancelNotification(kind.type); }

void Schedule(const Kind& kind, int seconds) {
    NotificationsManager::ScheduleNotification(
        seconds, {kind.type, kind.tag + "Title", kind.tag + "Message", NotificationSetup::chestChannel});
}

} // namespace

void ChestNotices::ScheduleUnlocks(const std::vector<ChestSlotInfo>& slots) {
    // Done once before the loop, because all slots share this type: cancelling for each slot would
    // remove what was scheduled for the slot before.
    Cancel(unlock);
    // A list without slots also counts as all empty, so the reminder goes then too.
    if (std::ranges::all_of(slots, &ChestSlotInfo::IsEmpty) || std::ranges::any_of(slots, &ChestSlotInfo::inCountdown))
        Cancel(reminder);
    for (const ChestSlotInfo& slot : slots)
        if (slot.inCountdown && slot.TimeRemainingInSeconds() >= shortestUnlockSeconds)
            Schedule(unlock, slot.TimeRemainingInSeconds());
}

void ChestNotices::ScheduleReminder() {
    Cancel(reminder);
    Schedule(reminder, reminderSeconds);
}

void ChestNotices::CancelReminder() { Cancel(reminder); }

void ChestNotices::ScheduleFreeChest(int seconds) {
    Cancel(freeChest);
    Schedule(freeChest, seconds);
}
