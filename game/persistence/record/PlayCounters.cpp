/*
 * Reads and writes the record's counters and passes finished matches on to its statistics. Plain
 * setters go through `Store`, which writes one field and requests a save. Counters that belong to
 * a period also keep a timestamp in the record, which must be written before `Store` so that the
 * same save covers both. The statistics are grouped by `RecordCategory`, and the getters at the
 * end look up the group and convert shares to percentages.
 */
#include "game/persistence/record/PlayCounters.h"

#include "engine/core/DateTime.h"
#include "game/battle/match/GameController.h"
#include "game/persistence/record/UserData.h"

#include <cmath>

using engine::DateTime;

namespace {
/// Statistics count an empty history as all won.
float Percent(float share) { return std::isnan(share) ? 100 : share * 100; }

// Compares calendar days, not elapsed time: 23:59 and 00:01 two minutes later are different days,
// while 00:01 and 23:59 of one day are not.
bool IsEarlierDay(std::int64_t ticks, std::int64_t now) {
    return DateTime{ticks}.Midnight() < DateTime{now}.Midnight();
}
} // namespace

// Takes a pointer to a member, so one method serves all the `int` counters that lie directly in
// the record.
void PlayCounters::Store(int UserDataInfo::*counter, int value) {
    Info().*counter = value;
    Save();
}

int PlayCounters::WinCount() const { return Info().winCount; }
int PlayCounters::LossCount() const { return Info().lossCount; }
int PlayCounters::WinStreak() const { return Info().winStreak; }
int PlayCounters::DailyWinCount() const { return Info().dailyWinCount; }
int PlayCounters::CurrentChest() const { return Info().currentChest; }
int PlayCounters::TotalChests() const { return Info().totalChests; }
int PlayCounters::CurrentDailyQuestSet() const { return Info().currentDailyQuestSet; }
int PlayCounters::CurrentWeeklyQuestSet() const { return Info().currentWeeklyQuestSet; }
int PlayCounters::CpuGKLevel() const { return Info().cpuGKLevel; }
int PlayCounters::BoostCount() const { return Info().boostCount; }
int PlayCounters::ExchangeCount() const { return Info().exchangeCount; }

void PlayCounters::SetWinCount(int count) { Store(&UserDataInfo::winCount, count); }
void PlayCounters::SetLossCount(int count) { Store(&UserDataInfo::lossCount, count); }
void PlayCounters::SetWinStreak(int count) { Store(&UserDataInfo::winStreak, count); }
void PlayCounters::SetCurrentChest(int position) { Store(&UserDataInfo::currentChest, position); }
void PlayCounters::SetTotalChests(int count) { Store(&UserDataInfo::totalChests, count); }
void PlayCounters::SetCurrentDailyQuestSet(int set) { Store(&UserDataInfo::currentDailyQuestSet, set); }
void PlayCounters::SetCurrentWeeklyQuestSet(int set) { Store(&UserDataInfo::currentWeeklyQuestSet, set); }
void PlayCounters::SetCpuGKLevel(int level) { Store(&UserDataInfo::cpuGKLevel, level); }

// The first call on a new day stores 1 whatever was passed. If yesterday ended with 4 wins and the
// caller passes 5, the count becomes 1; the next call today stores its argument.
void PlayCounters::SetDailyWinCount(int count) {
    if (IsEarlierDay(Info().dailyWinTimestampTicks, Now())) {
        count = 1;
        Info().dailyWinTimestampTicks = Now();
    }
    Store(&UserDataInfo::dailyWinCount, count);
}

// A count of 1 marks the start of a new series, so only then is the time stored. Higher counts
// keep the time of the first.
void PlayCounters::SetBoostCount(int count) {
    if (count == 1) Info().boostTimeStampTicks = Now();
    Store(&UserDataInfo::boostCount, count);
}

void PlayCounters::SetExchangeCount(int count) {
    if (count == 1) Info().exchangeTimeStampTicks = Now();
    Store(&UserDataInfo::exchangeCount, count);
    // Raised after `Store`, so listeners read the new count.
    UserData::OnExchangeCountChange();
}

void PlayCounters::ResetDailyBoostLimit() {
    if (Info().boostTimeStampTicks >= Now()) return;
    Info().boostTimeStampTicks = Now();
    Store(&UserDataInfo::boostCount, 0);
}

// Does nothing if the stored time is from today. Otherwise it moves the time to now, so that
// further calls on the same day leave the new count alone.
void PlayCounters::ResetExchangeCount() {
    if (!IsEarlierDay(Info().exchangeTimeStampTicks, Now())) return;
    Info().exchangeTimeStampTicks = Now();
    Store(&UserDataInfo::exchangeCount, 0);
}

// Returns a percentage, for example 75 for 3 wins and 1 loss. Without games it returns 50, which
// also keeps the division below from dividing by zero.
float PlayCounters::WinRatio() const {
    const int wins = WinCount(), losses = LossCount();
    if (wins + losses == 0) return 50;
    // A negative count would push the ratio above 100: 5 wins and -1 losses would give 125.
    if (losses < 0) return 60; // a loss that was taken back once too often
    return static_cast<float>(wins) / static_cast<float>(wins + losses) * 100;
}

// ---------------------------------------------------------------- match statistics

void PlayCounters::GameEnded(const std::vector<int>& cards, bool victory) {
    // The current trophy total goes along with the result, so callers should have updated the
    // trophies first if the new total is to be seen.
    Info().userRecords.GameEnded(cards, victory, Info().TotalTrophies());
    Save();
}

void PlayCounters::CoopGameEnded(const std::vector<int>& cards, int waves) {
    Info().userRecords.CoopGameEnded(cards, waves);
    Save();
}

void PlayCounters::BossResult(int boss, int round, bool victory, int statCount) {
    if (GameController::IsCoopGame()) return; // there the players share their bosses
    Info().userRecords.BossResult(boss, round, victory, statCount);
    Save();
}

// Returns the record's own list, not a copy. It changes with `LogRecording` and
// `ResetRecordingHistory`, so don't call them while iterating over it.
const std::vector<std::string>& PlayCounters::GetRecordingHistory() const {
    return Info().userRecords.thisSeasonRecords.recordingRecord;
}

void PlayCounters::LogRecording(const std::string& recordingId) {
    Info().userRecords.thisSeasonRecords.recordingRecord.push_back(recordingId);
    Save();
}

void PlayCounters::ResetRecordingHistory() {
    Info().userRecords.thisSeasonRecords.recordingRecord.clear();
    Save();
}

// Although the method is const, the result is a changeable reference into the record. The getters
// below only read from it.
UserSeasonRecords& PlayCounters::Records(RecordCategory category) const { return Info().userRecords.Of(category); }

int PlayCounters::GetVictories(RecordCategory category) const { return Records(category).victories; }
int PlayCounters::GetDefeats(RecordCategory category) const { return Records(category).defeats; }
int PlayCounters::GetBestWave(RecordCategory category) const { return Records(category).bestWave; }
int PlayCounters::GetHighestTrophies(RecordCategory category) const { return Records(category).highestTrophies; }
int PlayCounters::GetFavouriteTower(RecordCategory category) const { return Records(category).GetFavouriteTower(); }
float PlayCounters::GetWinrate(RecordCategory category, int recentGames) const {
    // Without any games the share can be NaN, which `Percent` turns into 100.
    return Percent(Records(category).GetWinRate(recentGames));
}
float PlayCounters::GetTowerWinrate(int card, RecordCategory category) const {
    return Percent(Records(category).GetTowerWinrate(card));
}
float PlayCounters::GetTowerAvgWaves(int card, RecordCategory category) const {
    // An average number of waves, not a share, so it doesn't go through `Percent`.
    return Records(category).GetAverageTowerWaves(card);
}
int PlayCounters::GetTowerTimesUsed(int card, RecordCategory category) const {
    return Records(category).GetTowerUses(card);
}
