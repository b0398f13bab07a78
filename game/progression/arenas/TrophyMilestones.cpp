// Reports to analytics how far players get. Each milestone is reported once.

#include "game/analytics/ProgressReports.h"
#include "game/persistence/prefs/NbPrefs.h"
#include "game/persistence/record/UserData.h"

namespace {

void Reach(const std::string& milestone) {
    if (NbPrefs::GetInt(milestone) != 0) return;
    NbPrefs::SetInt(milestone, 1);
    Report::MilestoneReached(milestone);
}

/// Reports that the player has reached an arena. The prefs for arenas contain a text, unlike the other milestones'.
void ReachArena(int arena) {
    const std::string milestone = "Arena_" + std::to_string(arena) + "_Complete";
    if (NbPrefs::GetString(milestone, "false") != "false") return;
    NbPrefs::SetString(milestone, "true");
    Report::MilestoneReached(milestone);
}

void Follow() {
    if (!UserData::FinishedLoading()) return;
    for (const int arena : {3, 2, 1})
        if (UserData::Instance()->Arena() >= arena) ReachArena(arena);
    for (const int trophies : {1000, 2000, 3000})
        if (UserData::Instance()->TotalTrophies() >= trophies) Reach(std::to_string(trophies) + "_pts");
}

const engine::PermanentSubscription follows(UserData::OnTrophyChange, &Follow);

} // namespace
