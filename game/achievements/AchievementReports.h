#pragma once

struct NbAchievement;

/// What analytics hear of achievements.
namespace Report {

void AchievementCompleted(const NbAchievement& achievement, int progress);

} // namespace Report
