/*
 * Sends a completed achievement to analytics as one event, which carries both of its ids and the
 * percentage as a text.
 */
#include "game/achievements/AchievementReports.h"

#include "game/achievements/NbAchievement.h"
#include "game/analytics/PlayerStat.h"

void Report::AchievementCompleted(const NbAchievement& achievement, int progress) {
    PlayerStat stat;
    stat.counter = "achievement";
    stat.type = achievement.ID;
    stat.type2 = achievement.TrackingName;
    stat.endState = std::to_string(progress);
    stat.SendEvent("Achievement");
}
