#pragma once

#include "engine/core/DateTime.h"
#include "game/core/singletons/SceneSingleton.h"
#include "game/core/texts/LocText.h"
#include "services/notifications/Notifications.h"

/// Reminders of what happens while the game is closed or minimised:
///
///     NotificationsManager::CancelNotification("ChestFree");
///     NotificationsManager::ScheduleNotification(seconds, {"ChestFree", "notifFreeChestTitle",
///     "notifFreeChestMessage"});
///
/// Schedule them whether or not the player wants reminders. Until the player allows them, they are only stored. If
/// there is no manager, for example in a test of something else, calls have no effect.
class NotificationsManager : public SceneSingleton<NotificationsManager> {
public:
    static constexpr const char* DEFAULT_CHANNEL_NAME = "All Alerts";

    struct Reminder {
        std::string type; ///< Used to cancel the reminder. Several can have the same type.
        LocText title;    ///< If empty, the game's name is used.
        LocText body;
        std::string channel = DEFAULT_CHANNEL_NAME;
    };
    /// These return the notification's id, or -1 if it can't be scheduled.
    static int ScheduleNotification(double seconds, const Reminder& reminder);
    /// Schedules a reminder for this time of the game's clock.
    static int ScheduleNotification(engine::DateTime deliveryTime, const Reminder& reminder);

    /// Cancels all reminders of this type.
    static void CancelNotification(const std::string& type);
    static void CancelNotification(int id);
    static void CancelAllNotifications();
    /// These remove one or all of the notifications that the desktop has shown since the game was started.
    static void DismissNotification(int id);
    static void DismissAllNotifications();
    static void RegisterChannel(const std::vector<services::Notifications::Channel>& channels);

    /// Raised when a reminder is due while the game is on the screen. No notification is shown then.
    static engine::Event<const services::Notice&> LocalNotificationDelivered;

    // ------------------------------------------------ the player's permission

    static bool AreNotificationsEnabled();
    /// Asks for permission. Does nothing if the player has already given it. The player is only ever asked once: if
    /// they refuse, later requests are refused without asking.
    void RequestNotificationPermissions(std::function<void()> granted = {}, std::function<void()> refused = {});
    /// If true, other code picks the moment to ask for permission, instead of start-up.
    bool delayNotificationPrompt = true;

    // ------------------------------------------------ the start

    /// Call this before the other functions. With `autoSchedule`, also schedules the reminders to come back, if the
    /// player allows them.
    void Initialize(const std::function<void()>& onInitialized, bool autoSchedule);
    bool isInitialized() const { return initialized; }

    void Describe(engine::Fields& f) override;
    void OnLateUpdate() override;
    void OnAppPause(bool paused) override;
    void OnAppQuit() override {
        if (initialized) MissYouNotification();
    }
    void OnDestroy() override;

private:
    /// If the manager hasn't been initialized, logs that and returns false.
    static bool IsReady();
    void MissYouNotification();
    void Reschedule();
    void OnNotificationReceived(const services::Notice& notice);

    bool initialized = false, isPaused = false, isRescheduled = false;
};
