#pragma once

#include "game/persistence/record/RecordTopic.h"
#include "game/persistence/record/fields/RecordCategory.h"

#include <cstdint>
#include <string>
#include <vector>

class UserSeasonRecords;

/// Mostly counts, such as those of wins and chests, and the match statistics by period.
class PlayCounters : RecordTopic {
public:
    /// The number of wins per day that pay coins.
    static constexpr int maxDailyWinCount = 20;

    explicit PlayCounters(UserData& user) : RecordTopic(user) {}

    int WinCount() const;
    int LossCount() const;
    int WinStreak() const;
    int DailyWinCount() const;
    int CurrentChest() const; ///< Position in the cycle of chests for wins.
    int TotalChests() const;
    int CurrentDailyQuestSet() const;
    int CurrentWeeklyQuestSet() const;
    int CpuGKLevel() const;
    int BoostCount() const;
    int ExchangeCount() const; ///< Card exchanges since the last daily reset.

    void SetWinCount(int count);
    void SetLossCount(int count);
    void SetWinStreak(int count);
    /// Sets the count or, if a new day has begun, sets it to 1.
    void SetDailyWinCount(int count);
    void SetCurrentChest(int position);
    void SetTotalChests(int count);
    void SetCurrentDailyQuestSet(int set);
    void SetCurrentWeeklyQuestSet(int set);
    void SetCpuGKLevel(int level);
    void SetBoostCount(int count);
    void SetExchangeCount(int count);

    void ResetDailyBoostLimit();
    /// Resets the count if a new day has begun.
    void ResetExchangeCount();

    /// Returns the share of matches won in percent, or 50 before the first match.
    float WinRatio() const;

    /// `cards` are the ids of the cards in the player's deck.
    void GameEnded(const std::vector<int>& cards, bool victory);
    void CoopGameEnded(const std::vector<int>& cards, int waves);
    /// Don't call this for co-op matches, where the players share their bosses.
    void BossResult(int boss, int round, bool victory, int statCount);

    /// Returns the ids of the recordings that were recently chosen for the player or made by them.
    const std::vector<std::string>& GetRecordingHistory() const;
    void LogRecording(const std::string& recordingId);
    void ResetRecordingHistory();

    int GetVictories(RecordCategory category) const;
    int GetDefeats(RecordCategory category) const;
    int GetBestWave(RecordCategory category) const;
    int GetHighestTrophies(RecordCategory category) const;
    int GetFavouriteTower(RecordCategory category) const;
    // Win rates are in percent. `GetWinrate` returns 100 if there were no games.
    float GetWinrate(RecordCategory category, int recentGames) const;
    float GetTowerWinrate(int card, RecordCategory category) const;
    float GetTowerAvgWaves(int card, RecordCategory category) const;
    int GetTowerTimesUsed(int card, RecordCategory category) const;

private:
    UserSeasonRecords& Records(RecordCategory category) const;
    void Store(int& counter, int value);
    /// Returns whether a new day has begun since this time, which a daily limit has stored. `Calendar::CorrectIfAhead`
    /// corrects a time in the future.
    bool IsNewDay(std::int64_t& since) const;
};
