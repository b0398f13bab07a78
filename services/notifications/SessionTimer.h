#pragma once

#include "services/notifications/Notice.h"

#include <filesystem>
#include <vector>

/// A desktop can't schedule a notification, so a transient timer of the user's session starts `korvane --notices` when
/// one is due. There is one for each data folder, and a reboot forgets it.
namespace services::SessionTimer {

/// In the environment of the program that the timer starts: the data folder.
inline constexpr const char* folderVariable = "KORVANE_NOTICES";
/// The timer is this late, so that a game on the screen has taken the notice by then.
inline constexpr int graceSeconds = 5;

/// Whether this session has a manager of timers, and the program that talks to it.
bool IsAvailable();

/// Replaces the folder's timer by one for the earliest of these notices, or by none. It waits for other programs: keep
/// it off the game's main thread.
void Set(const std::filesystem::path& dataFolder, const std::vector<Notice>& notices, std::int64_t nowUtcTicks);

} // namespace services::SessionTimer
