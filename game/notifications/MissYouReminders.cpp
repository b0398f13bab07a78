/*
 * Plans the reminders in two steps: one tip for each of the next days, up to nine, and then the
 * tips from the tenth on for the fixed hours that the settings switch on. With only four tips,
 * days 1 to 4 get one each and the fixed hours get none.
 */
#include "game/notifications/MissYouReminders.h"

#include "game/core/NbGameManager.h"
#include "game/notifications/NotificationSetup.h"
#include "game/notifications/NotificationsManager.h"

namespace {

constexpr std::size_t daysWithATip = 9;
constexpr double secondsOfADay = 86400;

void RemindOfTip(double seconds, const std::string& type, std::size_t tip) {
    // Removes what an earlier call has scheduled under this type, so that it doesn't appear twice.
    NotificationsManager::CancelNotification(type);
    NotificationsManager::ScheduleNotification(
        seconds, {.type = type, .body = MissYouReminders::tips.at(tip), .channel = NotificationSetup::reminderChannel});
}

void ScheduleFixedHours(std::size_t tip) {
    struct FixedHour {
        bool isOn;
        const char* type;
        double today, tomorrow; ///< Hours, UTC.
    };
    const RemoteSettings& settings = NbGameManager::settings;
    const FixedHour reminders[] = {{settings.showNightNotifs, "NIGHT_NOTIFICATION_ID", 17.5, 16},
                                   {settings.showEveningNotifs, "EVENING_NOTIFICATION_ID", 20.5, 20.5},
                                   {settings.showLunchNotifs, "LUNCH_NOTIFICATION_ID", 12.5, 12.5}};
    const engine::DateTime now = NbGameManager::GetUtcNow();
    // The order matters, since the first reminder whose hour has passed ends the loop. At 18:00
    // UTC, the night reminder (17.5) is past and moves to 24 + 16 = 40 hours after midnight, which
    // is 16:00 tomorrow. At 10:00, all three are still due today and use up three tips.
    for (const FixedHour& reminder : reminders) {
        if (!reminder.isOn || tip >= MissYouReminders::tips.size()) continue;
        const bool isPast = now.Midnight().AddHours(reminder.today) < now;
        const engine::DateTime due = now.Midnight().AddHours(isPast ? 24 + reminder.tomorrow : reminder.today);
        RemindOfTip(due.SecondsSince(now), reminder.type, tip++);
        if (isPast) return; // one for tomorrow is enough
    }
}

} // namespace

void MissYouReminders::Schedule() {
    for (std::size_t day = 1; day <= std::min(daysWithATip, tips.size()); ++day) {
        // The first one comes after 1.1 days, or 26.4 hours.
        const double days = day == 1 ? 1.1 : static_cast<double>(day);
        RemindOfTip(days * secondsOfADay, fmt::format("MISSYOU_NOTIFICATION_ID_{}", day), day - 1);
    }
    ScheduleFixedHours(daysWithATip);
}
