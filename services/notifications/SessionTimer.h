#pragma once

#include "services/notifications/Notice.h"

#include <filesystem>
#include <vector>

/// Desktops can't schedule notifications, so a transient timer in the user's session starts `korvane --notices` when
/// one is due. Each data folder has its own timer, which doesn't survive a reboot.
namespace services::SessionTimer {

/// The environment variable that tells the program started by the timer which data folder to use.
inline constexpr const char* folderVariable = "KORVANE_NOTICES";
/// Seconds from a notice's due time until its timer fires, so that a game on the screen can receive the notice first.
inline constexpr int graceSeconds = 5;

/// Returns whether this session can run timers, and has the program that sets them.
bool IsAvailable();

/// Replaces the folder's timer with one for the earliest of these notices, or with none. Waits for other programs, so
/// don't call it on the game's main thread.
void Set(const std::filesystem::path& dataFolder, const std::vector<Notice>& notices, std::int64_t nowUtcTicks);

} // namespace services::SessionTimer
