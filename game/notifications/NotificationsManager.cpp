/*
 * Connects the game to the notification service and guards it until `Initialize` has run.
 * `Initialize` opens the service, subscribes to deliveries and registers the default channel, then
 * may schedule the come-back reminders or ask for permission. After that, each late update drives
 * the service, pausing schedules the come-back reminders, resuming dismisses what was shown, and
 * destruction closes the service. The static calls that schedule, cancel, dismiss or register pass
 * through `IsReady`, so they do nothing without an initialized manager.
 */
#include "game/notifications/NotificationsManager.h"

#include "engine/assets/Assets.h"
#include "game/core/NbGameManager.h"
#include "game/core/settings/Deployment.h"
#include "game/notifications/MissYouReminders.h"

using services::Notice;
using services::Notifications;

static const engine::Registered<NotificationsManager> registeredNotificationsManager;
engine::Event<const Notice&> NotificationsManager::LocalNotificationDelivered;

namespace {

/// A tag without a text is still better than an empty notification.
std::string ReminderText(const LocText& text) {
    const std::string tag = text.Tag();
    // Shows the tag itself if it is set but has no text: an unknown "notifFreeChestTitle" appears
    // literally. With no tag, or a known one, the text is used, or an empty string if there is
    // none.
    return tag.empty() || LocalizationManager::HasText(tag) ? (text.IsEmpty() ? "" : text.Get()) : tag;
}

} // namespace

void NotificationsManager::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("delayNotificationPrompt", delayNotificationPrompt);
}

void NotificationsManager::Initialize(const std::function<void()>& onInitialized, bool autoSchedule) {
    // The flag is set before the work below because `RegisterChannel` checks it through `IsReady`
    // and would otherwise skip the default channel. A repeated call ends here, without calling its
    // `onInitialized`.
    if (std::exchange(initialized, true))
        return engine::Log::Info("Nb Notifications : NotificationsManager already initialized.");
    Notifications::Instance().Open(Deployment::Text("notices/desktop") == "on");
    if (const auto icon = engine::Assets::FindResource("UI/app_icon"))
        Notifications::Instance().SetIcon(engine::Assets::Read(*icon));
    Notifications::Instance().onReceived.Subscribe(this, &NotificationsManager::OnNotificationReceived);
    RegisterChannel({{DEFAULT_CHANNEL_NAME, DEFAULT_CHANNEL_NAME, "Default Channel for all alerts"}});
    // With `autoSchedule`, an allowed player gets the reminders now. Otherwise permission is
    // requested, but only if no other code has reserved that moment with
    // `delayNotificationPrompt`, and the answer then leads to `MissYouNotification`.
    if (autoSchedule && AreNotificationsEnabled()) MissYouNotification();
    else if (autoSchedule && !delayNotificationPrompt) RequestNotificationPermissions();
    engine::Log::Info("Nb Notifications : initialized");
    if (onInitialized) onInitialized();
}

bool NotificationsManager::IsReady() {
    if (!Available()) return false;
    if (!Instance()->initialized) engine::Log::Warning("Nb Notifications : need to call initialize first.");
    return Instance()->initialized;
}

void NotificationsManager::OnLateUpdate() {
    if (initialized) Notifications::Instance().Update(!isPaused);
}

void NotificationsManager::OnAppPause(bool paused) {
    isPaused = paused;
    if (paused) MissYouNotification();
    else if (initialized) DismissAllNotifications();
}

void NotificationsManager::OnDestroy() {
    if (initialized) Notifications::Instance().Close();
}

// ---------------------------------------------------------------- the player's permission

bool NotificationsManager::AreNotificationsEnabled() { return Notifications::Instance().IsAllowed(); }

void NotificationsManager::RequestNotificationPermissions(std::function<void()> granted,
                                                          std::function<void()> refused) {
    engine::Log::Info("[Notifications] RequestNotificationPermissions isInitialized={} alreadyEnabled={}", initialized,
                      AreNotificationsEnabled());
    // This also means that `granted` isn't called when permission already exists.
    if (AreNotificationsEnabled()) return;
    // The answer may arrive after this manager is gone, so the callback captures copies of both
    // functions and looks the manager up again instead of capturing `this`.
    Notifications::Instance().RequestPermission([granted, refused](bool allowed) {
        if (const auto& callback = allowed ? granted : refused) callback();
        if (Available()) Instance()->MissYouNotification();
    });
}

/// Schedules the reminders that ask players to come back. Their days count from now, so this isn't only done at
/// start-up: the game may stay open for weeks.
void NotificationsManager::MissYouNotification() {
    if (!initialized) Reschedule();
    else if (AreNotificationsEnabled()) MissYouReminders::Schedule();
}

/// Tries again in 5 seconds, because the manager hasn't been initialized yet.
void NotificationsManager::Reschedule() {
    // Allows one pending retry at a time: three calls within the 5 seconds start one timer.
    if (std::exchange(isRescheduled, true)) return;
    engine::Log::Warning("Nb Notifications : Notification was attempted to be scheduled, but NotificationsManager is "
                         "not init yet");
    CallLaterInRealTime(5, [this] {
        // Cleared before the new attempt, so that `MissYouNotification` can start another 5-second
        // wait if the manager still isn't initialized.
        isRescheduled = false;
        MissYouNotification();
    });
}

// ---------------------------------------------------------------- reminders

int NotificationsManager::ScheduleNotification(double seconds, const Reminder& reminder) {
    if (!IsReady()) return -1;
    const engine::DateTime delivery = engine::DateTime{engine::Clock::SystemUtcTicks()}.AddSeconds(seconds);
    Notice notice{reminder.type, ReminderText(reminder.title), ReminderText(reminder.body), reminder.channel,
                  delivery.ticks};
    if (notice.title.empty()) notice.title = "Korvane";
    if (notice.channel.empty()) notice.channel = DEFAULT_CHANNEL_NAME;
    engine::Log::Info("Nb Notifications : Notification scheduled: {} - {} - {}", notice.title, notice.body,
                      delivery.ToText());
    // The notice is moved away here, so the log above has to read it first.
    return Notifications::Instance().Schedule(std::move(notice));
}

// Converts a time of the game's clock to a delay, which the other overload adds to the device's
// clock. If the game's clock shows 12:00 and the device's 11:50, a reminder for 12:30 becomes 1800
// seconds and is due at 12:20 on the device.
int NotificationsManager::ScheduleNotification(engine::DateTime deliveryTime, const Reminder& reminder) {
    return ScheduleNotification(deliveryTime.SecondsSince(NbGameManager::GetUtcNow()), reminder);
}

void NotificationsManager::CancelNotification(const std::string& type) {
    if (IsReady()) Notifications::Instance().CancelWhere([&](const Notice& notice) { return notice.type == type; });
}

void NotificationsManager::CancelNotification(int id) {
    if (IsReady()) Notifications::Instance().CancelWhere([id](const Notice& notice) { return notice.id == id; });
}

void NotificationsManager::CancelAllNotifications() {
    if (IsReady()) Notifications::Instance().CancelWhere([](const Notice&) { return true; });
}

void NotificationsManager::DismissNotification(int id) {
    if (IsReady()) Notifications::Instance().Dismiss(id);
}

void NotificationsManager::DismissAllNotifications() {
    if (IsReady()) Notifications::Instance().DismissAll();
}

void NotificationsManager::RegisterChannel(const std::vector<Notifications::Channel>& channels) {
    if (!IsReady()) return;
    for (const Notifications::Channel& channel : channels) {
        Notifications::Instance().RegisterChannel(channel);
        engine::Log::Info("Nb Notifications : registered channel : {}", channel.name);
    }
}

void NotificationsManager::OnNotificationReceived(const Notice& notice) {
    engine::Log::Info("Nb Notifications :  got notification : {}", notice.title);
    LocalNotificationDelivered(notice);
}
