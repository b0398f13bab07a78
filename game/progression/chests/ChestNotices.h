#pragma once

#include <vector>

struct ChestSlotInfo;

/// What the device tells the player about chests while the game is closed. Each call replaces what was scheduled of its
/// kind.
namespace ChestNotices {

/// One for the end of each countdown. The reminder goes where it has lost its reason.
void ScheduleUnlocks(const std::vector<ChestSlotInfo>& slots);
/// Chests wait, and none is unlocking.
void ScheduleReminder();
void CancelReminder();
void ScheduleFreeChest(int seconds);

} // namespace ChestNotices
