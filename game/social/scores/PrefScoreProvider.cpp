/*
 * Keeps the best scores of the day, the week and all time in tables, with a copy in the
 * preferences. PrefetchScores must run before SubmitNewScore, because Save writes all tables and
 * would replace stored scores that weren't loaded.
 */
#include "game/social/scores/PrefScoreProvider.h"

#include "game/core/NbGameManager.h"
#include "game/persistence/prefs/NbPrefs.h"

#include <algorithm>

namespace {

constexpr std::array scoreKeyBases{"LBD-", "LBW-", "LBA-"};
constexpr const char *dailyStampKey = "LBD-Timestamp", *weeklyStampKey = "LBW-Timestamp",
                     *recordScoreKey = "RecordScore";

std::string ScoreKey(std::size_t table, int slot) { return scoreKeyBases.at(table) + std::to_string(slot); }

/// Returns 0, which means "never", if the time is missing or can't be read.
engine::DateTime ScoreStamp(const char* key) {
    engine::DateTime stamp;
    try {
        stamp.FromText(NbPrefs::GetString(key));
    } catch (const std::exception&) {
        return {};
    }
    return stamp;
}

} // namespace

void PrefScoreProvider::PrefetchScores() {
    for (std::size_t table = 0; table < tables.size(); ++table)
        for (int slot = 0; slot < MAX_SCORES; ++slot) tables[table][slot] = NbPrefs::GetInt(ScoreKey(table, slot));
    auto& [daily, weekly, allTime] = tables;
    // The record is also stored under its own key, and the higher of the two values wins.
    allTime[0] = std::max(allTime[0], NbPrefs::GetInt(recordScoreKey));

    const engine::DateTime now = NbGameManager::GetUtcNow();
    const auto beginAnew = [&](Table& table, const char* stampKey) {
        table = {};
        NbPrefs::SetString(stampKey, now.ToText());
        Save();
    };
    // The week lasts seven days from its last reset, while the day ends at midnight. A missing
    // stamp lies far in the past, so that table starts anew.
    if (ScoreStamp(weeklyStampKey).AddDays(7) <= now) beginAnew(weekly, weeklyStampKey);
    if (ScoreStamp(dailyStampKey).Midnight() != now.Midnight()) beginAnew(daily, dailyStampKey);
}

bool PrefScoreProvider::SubmitNewScore(int score) {
    bool hasChanged = false;
    for (Table& table : tables) {
        // Tables run from high to low, and an equal score goes behind those already there. In 50,
        // 30, 10, a 40 takes the second slot and pushes out the 10.
        const auto slot = std::ranges::find_if(table, [score](int kept) { return kept < score; });
        if (slot == table.end()) continue;
        std::shift_right(slot, table.end(), 1);
        *slot = score;
        hasChanged = true;
    }
    if (hasChanged) Save();
    return hasChanged;
}

void PrefScoreProvider::Save() const {
    for (std::size_t table = 0; table < tables.size(); ++table)
        for (int slot = 0; slot < MAX_SCORES; ++slot) NbPrefs::SetInt(ScoreKey(table, slot), tables[table][slot]);
    NbPrefs::SetInt(recordScoreKey, GetCurrentScores(ScoreType::ALLTIME)[0]);
}
