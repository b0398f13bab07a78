#pragma once

#include <functional>

/// Gets the device ready for notices while the game is closed, and for messages from outside.
namespace NotificationSetup {

inline constexpr const char* chestChannel = "Chest Notifications";
inline constexpr const char* exchangeChannel = "Exchange Notifications";
inline constexpr const char* reminderChannel = "Reminder Notification";

void Begin();
/// Calls back once notices can be scheduled; at once when they already can.
void OnReady(std::function<void()> action);

} // namespace NotificationSetup
