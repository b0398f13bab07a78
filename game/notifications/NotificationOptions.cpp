/*
 * Adds entries for notifications to the testers' options: two that show the current state, and
 * actions that schedule or dismiss something. The entries are objects at file scope that refer to
 * the functions above them, so no other code needs to call these by name.
 */
#include "game/core/testers/Option.h"
#include "game/notifications/MissYouReminders.h"
#include "game/notifications/NotificationsManager.h"

namespace {

// Gives one line per notice, such as "Test in 60 s". The number is negative if the time of
// delivery has passed, and the text is empty if nothing is scheduled.
std::string ListScheduledNotices() {
    const engine::DateTime now{engine::Clock::SystemUtcTicks()};
    std::string list;
    for (const services::Notice& notice : services::Notifications::Instance().Scheduled())
        list += fmt::format("{}{} in {:.0f} s", list.empty() ? "" : "\n", notice.type,
                            engine::DateTime{notice.deliveryUtcTicks}.SecondsSince(now));
    return list;
}

/// Adds tips first, because the reminders at fixed hours need more of them than the game has.
void ScheduleWithTwelveTips() {
    // With four tips, this adds notifTip5 to notifTip12: nine are for the days and three for the
    // fixed hours. The longer list stays in place while the game runs, so a second call adds none.
    std::vector<std::string>& tips = MissYouReminders::tips;
    while (tips.size() < 12) tips.push_back(fmt::format("notifTip{}", tips.size() + 1));
    MissYouReminders::Schedule();
}

// The id of the latest test reminder, or -1 before the first. Scheduling another replaces it, so
// that the dismissing action no longer reaches the earlier one.
int testNoticeId = -1;
void RemindInAMinute() {
    testNoticeId =
        NotificationsManager::ScheduleNotification(60, {.type = "Test", .body = LocText::Final("Reminders work.")});
}

const testers::Option noticesEnabledOption{"Notifications", "NotificationsEnabled",
                                           &NotificationsManager::AreNotificationsEnabled};
const testers::Option scheduledNoticesOption{"Notifications", "ScheduledNotifications", &ListScheduledNotices};
const testers::Action twelveTipsAction{
    "Notifications", "UseTwelveTips", &ScheduleWithTwelveTips, {.needs = &NotificationsManager::Available}};
const testers::Action testNoticeActions[] = {
    {"Notifications", "RemindInAMinute", &RemindInAMinute, {.needs = &NotificationsManager::Available}},
    {"Notifications",
     "DismissTestNotification",
     [] { NotificationsManager::DismissNotification(testNoticeId); },
     {.sort = 1, .needs = &NotificationsManager::Available}}};

} // namespace
