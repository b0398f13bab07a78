/*
 * Reads and writes the counters and match statistics of the record. Plain setters go through one
 * helper that writes the field and saves. Counters with a daily limit also keep the time at which
 * their current count began, and compare it with the present to decide when to start again. Match
 * results are passed on to the user records, which the getters at the end read by category and
 * partly convert to percent.
 */
#include "game/persistence/record/topics/PlayCounters.h"

#include "engine/core/DateTime.h"
#include "game/core/time/Calendar.h"
#include "game/persistence/record/UserData.h"
#include "game/persistence/record/fields/CounterFields.h"

#include <cmath>

using engine::DateTime;

namespace {
/// Converts a share to percent. NaN, the win rate of an empty history, becomes 100.
float Percent(float share) { return std::isnan(share) ? 100 : share * 100; }
} // namespace

// `counter` must refer to a field of the record, since the save that follows wouldn't include a
// change to a copy.
void PlayCounters::Store(int& counter, int value) {
    counter = value;
    Save();
}

// Compares the midnights before both times, not the hours between them: a time stored at 23:59
// belongs to an old day two minutes later. `since` is a reference because a time in the future is
// corrected in the record itself. That is saved here, as the caller may have nothing else to save.
bool PlayCounters::IsNewDay(std::int64_t& since) const {
    if (Calendar::CorrectIfAhead(since)) Save();
    return DateTime{since}.Midnight() < DateTime{Now()}.Midnight();
}

int PlayCounters::WinCount() const { return Info().counters.winCount; }
int PlayCounters::LossCount() const { return Info().counters.lossCount; }
int PlayCounters::WinStreak() const { return Info().counters.winStreak; }
int PlayCounters::DailyWinCount() const { return Info().counters.dailyWinCount; }
int PlayCounters::CurrentChest() const { return Info().counters.currentChest; }
int PlayCounters::TotalChests() const { return Info().counters.totalChests; }
int PlayCounters::CurrentDailyQuestSet() const { return Info().counters.currentDailyQuestSet; }
int PlayCounters::CurrentWeeklyQuestSet() const { return Info().counters.currentWeeklyQuestSet; }
int PlayCounters::CpuGKLevel() const { return Info().counters.cpuGKLevel; }
int PlayCounters::BoostCount() const { return Info().counters.boostCount; }
int PlayCounters::ExchangeCount() const { return Info().counters.exchangeCount; }

void PlayCounters::SetWinCount(int count) { Store(Info().counters.winCount, count); }
void PlayCounters::SetLossCount(int count) { Store(Info().counters.lossCount, count); }
void PlayCounters::SetWinStreak(int count) { Store(Info().counters.winStreak, count); }
void PlayCounters::SetCurrentChest(int position) { Store(Info().counters.currentChest, position); }
void PlayCounters::SetTotalChests(int count) { Store(Info().counters.totalChests, count); }
void PlayCounters::SetCurrentDailyQuestSet(int set) { Store(Info().counters.currentDailyQuestSet, set); }
void PlayCounters::SetCurrentWeeklyQuestSet(int set) { Store(Info().counters.currentWeeklyQuestSet, set); }
void PlayCounters::SetCpuGKLevel(int level) { Store(Info().counters.cpuGKLevel, level); }

void PlayCounters::SetDailyWinCount(int count) {
    // On a new day the passed count is ignored. If yesterday ended with 7 wins, a call with 8
    // stores 1. The time moves only in this case, so later wins on the same day are counted
    // normally.
    if (IsNewDay(Info().counters.dailyWinTimestampTicks)) {
        count = 1;
        Info().counters.dailyWinTimestampTicks = Now();
    }
    Store(Info().counters.dailyWinCount, count);
}

void PlayCounters::SetBoostCount(int count) {
    // A count of 1 starts a new series, so the time is noted then and stays the same for higher
    // counts.
    if (count == 1) Info().counters.boostTimeStampTicks = Now();
    Store(Info().counters.boostCount, count);
}

void PlayCounters::SetExchangeCount(int count) {
    if (count == 1) Info().counters.exchangeTimeStampTicks = Now();
    Store(Info().counters.exchangeCount, count);
    // Listeners are told after the new count has been stored, so they can read it from the record.
    UserData::OnExchangeCountChange();
}

void PlayCounters::ResetDailyBoostLimit() {
    // Unlike `ResetExchangeCount`, this doesn't compare days: the count is reset whenever the
    // stored time lies before now. A time in the future leaves both the count and the time
    // unchanged.
    if (Info().counters.boostTimeStampTicks >= Now()) return;
    Info().counters.boostTimeStampTicks = Now();
    Store(Info().counters.boostCount, 0);
}

void PlayCounters::ResetExchangeCount() {
    if (!IsNewDay(Info().counters.exchangeTimeStampTicks)) return;
    // Moving the time along with the count makes another call on the same day return early.
    Info().counters.exchangeTimeStampTicks = Now();
    Store(Info().counters.exchangeCount, 0);
}

float PlayCounters::WinRatio() const {
    const int wins = WinCount(), losses = LossCount();
    // Avoids dividing zero by zero. With 3 wins and 1 loss, the last line gives 75.
    if (wins + losses == 0) return 50;
    if (losses < 0) return 60; // an invalid count
    return static_cast<float>(wins) / static_cast<float>(wins + losses) * 100;
}

// ---------------------------------------------------------------- match statistics

void PlayCounters::GameEnded(const std::vector<int>& cards, bool victory) {
    // The trophies are read at the time of this call, so it matters whether the caller has already
    // changed them for this match.
    Info().counters.userRecords.GameEnded(cards, victory, Info().TotalTrophies());
    Save();
}

void PlayCounters::CoopGameEnded(const std::vector<int>& cards, int waves) {
    Info().counters.userRecords.CoopGameEnded(cards, waves);
    Save();
}

void PlayCounters::BossResult(int boss, int round, bool victory, int statCount) {
    Info().counters.userRecords.BossResult(boss, round, victory, statCount);
    Save();
}

const std::vector<std::string>& PlayCounters::GetRecordingHistory() const {
    // This refers to the list in the record itself, so later logging, resets and season changes
    // show through it. Copy it to keep a snapshot.
    return Info().counters.userRecords.thisSeasonRecords.recordingRecord;
}

void PlayCounters::LogRecording(const std::string& recordingId) {
    // Appends without looking for duplicates, so an id that is logged twice appears twice.
    Info().counters.userRecords.thisSeasonRecords.recordingRecord.push_back(recordingId);
    Save();
}

void PlayCounters::ResetRecordingHistory() {
    Info().counters.userRecords.thisSeasonRecords.recordingRecord.clear();
    Save();
}

// Although the method is const, the result refers to the record and can be changed through it. The
// getters below only read from it.
UserSeasonRecords& PlayCounters::Records(RecordCategory category) const {
    return Info().counters.userRecords.Of(category);
}

int PlayCounters::GetVictories(RecordCategory category) const { return Records(category).victories; }
int PlayCounters::GetDefeats(RecordCategory category) const { return Records(category).defeats; }
int PlayCounters::GetBestWave(RecordCategory category) const { return Records(category).bestWave; }
int PlayCounters::GetHighestTrophies(RecordCategory category) const { return Records(category).highestTrophies; }
int PlayCounters::GetFavouriteTower(RecordCategory category) const { return Records(category).GetFavouriteTower(); }
float PlayCounters::GetWinrate(RecordCategory category, int recentGames) const {
    return Percent(Records(category).GetWinRate(recentGames));
}
float PlayCounters::GetTowerWinrate(int card, RecordCategory category) const {
    // As with `GetWinrate`, a share that is NaN is returned as 100.
    return Percent(Records(category).GetTowerWinrate(card));
}
float PlayCounters::GetTowerAvgWaves(int card, RecordCategory category) const {
    // This is a number of waves and not a share, so it isn't converted to percent.
    return Records(category).GetAverageTowerWaves(card);
}
int PlayCounters::GetTowerTimesUsed(int card, RecordCategory category) const {
    return Records(category).GetTowerUses(card);
}
