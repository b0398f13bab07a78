#pragma once

#include <vector>

struct ChestSlotInfo;

/// Notifications about chests while the game is closed or minimised. New ones replace earlier ones of their kind.
namespace ChestNotices {

/// Updates the notifications for the ends of the countdowns. Cancels the reminder if there is no reason for it any
/// more.
void ScheduleUnlocks(const std::vector<ChestSlotInfo>& slots);
/// Schedules a reminder that chests are waiting and none is being unlocked.
void ScheduleReminder();
void CancelReminder();
void ScheduleFreeChest(int seconds);

} // namespace ChestNotices
