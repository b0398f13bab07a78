#pragma once

#include <functional>

/// Prepares the device for notifications and push messages.
namespace NotificationSetup {

inline constexpr const char* chestChannel = "Chest Notifications";
inline constexpr const char* exchangeChannel = "Exchange Notifications";
inline constexpr const char* reminderChannel = "Reminder Notification";

void Begin();
/// Calls the action once notifications can be scheduled, or at once if they already can.
void OnReady(std::function<void()> action);

} // namespace NotificationSetup
