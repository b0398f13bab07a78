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
/// Schedule them whether or not the player wants any: until he says yes they are only kept. Where there is no manager,
/// in a test of something else, every call is nothing.
class NotificationsManager : public SceneSingleton<NotificationsManager> {
public:
    static constexpr const char* DEFAULT_CHANNEL_NAME = "All Alerts";

    struct Reminder {
        std::string type; ///< By this it is cancelled. Several may have the same.
        LocText title;    ///< Empty: the game's name.
        LocText body;
        std::string channel = DEFAULT_CHANNEL_NAME;
    };
    /// Each answers the notification's id, or -1.
    static int ScheduleNotification(double seconds, const Reminder& reminder);
    /// At this time of the game's clock.
    static int ScheduleNotification(engine::DateTime deliveryTime, const Reminder& reminder);

    /// Cancels all of this type.
    static void CancelNotification(const std::string& type);
    static void CancelNotification(int id);
    static void CancelAllNotifications();
    /// Takes away one that the desktop shows, or all.
    static void DismissNotification(int id);
    static void DismissAllNotifications();
    static void RegisterChannel(const std::vector<services::Notifications::Channel>& channels);

    /// A reminder became due while the game was on the screen. Nothing is shown then.
    static engine::Event<const services::Notice&> LocalNotificationDelivered;

    // ------------------------------------------------ the player's permission

    static bool AreNotificationsEnabled();
    /// Unless they are enabled. The player is asked only once in his life; later requests are refused at once.
    void RequestNotificationPermissions(std::function<void()> granted = {}, std::function<void()> refused = {});
    /// The start doesn't ask: somebody else picks the moment.
    bool delayNotificationPrompt = true;

    // ------------------------------------------------ the start

    /// Once a run. With `autoSchedule` the reminders to come back are pushed forward.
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
    /// Says in the log what is wrong with a manager that isn't.
    static bool IsReady();
    void MissYouNotification();
    void Reschedule();
    void OnNotificationReceived(const services::Notice& notice);

    bool initialized = false, isPaused = false, isRescheduled = false;
};
