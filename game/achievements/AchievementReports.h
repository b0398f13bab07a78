#pragma once

struct NbAchievement;

/// Analytics reports about achievements.
namespace Report {

void AchievementCompleted(const NbAchievement& achievement, int progress);

} // namespace Report
