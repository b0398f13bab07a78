/*
 * Keeps the progress texts of the played days by date, limits their number and converts the
 * simpler map of an older version. There are two ways of trimming: adding a day can drop the one
 * with the earliest play time, whereas the cleanup goes by the order in the map. The `Describe`
 * methods define the names under which the fields are stored.
 */
#include "game/challenge/DailyChallengeUserInfo.h"

#include "engine/core/Fields.h"
#include "engine/core/Log.h"
#include "game/core/NbGameManager.h"

void DailyChallengeUserInfo::DCSavedProgress::Describe(engine::Fields& f) {
    f("lastPlayedUTCTicks", lastPlayedUTCTicks)("mappingKeyForCalendarIO", mappingKeyForCalendarIO);
    f("progress", progress);
}

void DailyChallengeUserInfo::Describe(engine::Fields& f) {
    f("lastShownDailyChallengeTicks", lastShownDailyChallengeTicks);
    f("lastCompletedDailyChallengeTicks", lastCompletedDailyChallengeTicks);
    f("lastCompletedDailyChallengeTicks_NoReset", lastCompletedDailyChallengeTicks_NoReset);
    f("dailyChallengeWinStreak", dailyChallengeWinStreak)("lastIncreasedWinStreakTicks", lastIncreasedWinStreakTicks);
    f("isPortedToNewStructure", isPortedToNewStructure)("gamesCompletedTotal", gamesCompletedTotal);
    f("savedDailyChallenges", savedDailyChallenges)("savedDailyChallengesWithMeta", savedDailyChallengesWithMeta);
}

DailyChallengeUserInfo::DCSavedProgress DailyChallengeUserInfo::GetValue(const std::string& date) const {
    return ContainsDate(date) ? savedDailyChallengesWithMeta.at(date) : DCSavedProgress();
}

void DailyChallengeUserInfo::AddOrUpdate(const std::string& date, const std::string& mappingKey,
                                         const std::string& value, bool removeOldestProgress) {
    if (date.empty()) return;
    // Only a new day gets a time and a mapping key. For a stored day just the text changes, so
    // `UpdateTime` is needed to mark it as played again.
    if (!ContainsDate(date)) {
        // Removes before it inserts, so ten days stay ten. It removes only one: twelve days stay
        // twelve until `CleanUpOldSavedFiles` runs.
        if (removeOldestProgress && savedDailyChallengesWithMeta.size() >= keptChallenges)
            RemovedOldestSavedDCProgress();
        savedDailyChallengesWithMeta[date] = {NbGameManager::GetUtcNowTicks(), mappingKey};
    }
    savedDailyChallengesWithMeta[date].progress = value;
}

void DailyChallengeUserInfo::RemovedOldestSavedDCProgress() {
    std::string oldest;
    // Starts at the current time and lowers the bound with each earlier entry: with now = 100 and
    // times 50, 30 and 40, it goes to 50, then 30, and the second entry is removed. On a tie the
    // first entry wins. If no time is before now, `oldest` stays empty and nothing is removed.
    std::int64_t bound = NbGameManager::GetUtcNowTicks();
    for (const auto& [date, saved] : savedDailyChallengesWithMeta) {
        if (saved.lastPlayedUTCTicks >= bound) continue;
        oldest = date;
        bound = saved.lastPlayedUTCTicks;
    }
    Remove(oldest);
}

void DailyChallengeUserInfo::Remove(const std::string& date) {
    if (savedDailyChallengesWithMeta.erase(date) > 0) engine::Log::Info("[DC]removing entry : {}", date);
}

void DailyChallengeUserInfo::UpdateTime(const std::string& date) {
    // Without this check, `[]` below would create an entry without progress.
    if (!ContainsDate(date)) return;
    const std::int64_t now = NbGameManager::GetUtcNowTicks();
    savedDailyChallengesWithMeta[date].lastPlayedUTCTicks = now;
    engine::Log::Info("[DC] Updating time : {} : {}", date, now);
}

void DailyChallengeUserInfo::PortToNewDCSaveStructure() {
    // Rebuilds the new map from the old one alone. A second call would find no old map and leave
    // the new one empty, so callers must check `isPortedToNewStructure` first.
    savedDailyChallengesWithMeta.clear();
    // Keeps all old days, even more than ten, and gives them the time of the conversion because
    // the old map has none.
    for (const auto& [date, progress] : savedDailyChallenges.value_or(OldProgress()))
        AddOrUpdate(date, "", progress, false);
    savedDailyChallenges.reset();
    isPortedToNewStructure = true;
}

void DailyChallengeUserInfo::CleanUpOldSavedFiles() {
    while (savedDailyChallengesWithMeta.size() > keptChallenges) {
        const auto first = savedDailyChallengesWithMeta.begin();
        engine::Log::Info("[DC] CleanUpOldSavedFiles removing key : {}", first->first);
        savedDailyChallengesWithMeta.erase(first);
    }
}
