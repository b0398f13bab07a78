#pragma once

#include "engine/core/Fields.h"
#include "game/persistence/record/fields/RecordCategory.h"

#include <map>
#include <string>
#include <vector>

struct PvpTowerStats {
    int uses = 0, wins = 0, losses = 0;
    void Describe(engine::Fields& f);
};

struct CoopTowerStats {
    int uses = 0;
    int waves = 0; ///< Sum of the waves reached with the card.
    void Describe(engine::Fields& f);
};

/// What the player did in one period. Stored maps always have a placeholder for "no card", the entry -1.
class UserSeasonRecords {
public:
    int victories = 0, defeats = 0;
    std::vector<bool> winRecord; ///< Results of duels, in the order played.
    int bestWave = 0;
    int favouriteTowerId = 0;
    int highestTrophies = 0;
    std::vector<std::string> recordingRecord; ///< The ids of recordings chosen for the player or made by them.
    std::map<int, PvpTowerStats> PvpTowerUsage = {{-1, {-1, -1, -1}}};
    std::map<int, CoopTowerStats> CoopTowerUsage = {{-1, {-1, -1}}};

    void Describe(engine::Fields& f);

    void GameEnded(const std::vector<int>& cards, bool victory, int totalTrophies);
    void CoopGameEnded(const std::vector<int>& cards, int waves);

    /// Returns the share of the last `games` matches that were won, from 0 to 1, or NaN if there were none.
    float GetWinRate(int games) const;
    /// Returns the card that was used most. If no card has been used yet, returns `favouriteTowerId` as it was stored.
    int GetFavouriteTower();
    float GetTowerWinrate(int card) const;
    float GetAverageTowerWaves(int card) const;
    int GetTowerUses(int card, bool ignorePVP = false, bool ignoreCoop = false) const;
};

/// How the fights against one boss ended, by the round in which the boss came.
class BossRecords {
public:
    /// The sum of the boss's shots, the towers in reach of its area attacks and the creeps that it called.
    int uniqueStat = 0;
    std::map<int, int> TimesSeen = {{-1, -1}}, TimesKilled = {{-1, -1}}, TimesFailed = {{-1, -1}};

    void Describe(engine::Fields& f);
    void UpdateBossStats(int round, bool victory, int statCount);

    int GetTimesSeen(int round) const { return Count(TimesSeen, round); }
    int GetTimesKilled(int round) const { return Count(TimesKilled, round); }
    int GetTimesFailed(int round) const { return Count(TimesFailed, round); }
    int GetTimesSeen() const { return Total(TimesSeen); }
    int GetTimesKilled() const { return Total(TimesKilled); }
    int GetTimesFailed() const { return Total(TimesFailed); }
    float GetWinrate(int round) const { return Share(GetTimesKilled(round), GetTimesSeen(round)); }
    float GetWinrate() const { return Share(GetTimesKilled(), GetTimesSeen()); }

private:
    static int Count(const std::map<int, int>& counts, int round);
    static int Total(const std::map<int, int>& counts);
    static float Share(int part, int whole) { return static_cast<float>(part) / static_cast<float>(whole); }
};

/// The player's match statistics: all time, this season and the last one, and the bosses met.
class UserRecords {
public:
    UserSeasonRecords allTimeRecords, thisSeasonRecords, lastSeasonRecords;
    std::map<int, BossRecords> AllBossRecords = {{-1, {}}};

    void Describe(engine::Fields& f);

    /// `cards` are the five cards in the player's deck.
    void GameEnded(const std::vector<int>& cards, bool victory, int totalTrophies);
    void CoopGameEnded(const std::vector<int>& cards, int waves);
    void BossResult(int boss, int round, bool victory, int statCount);
    /// Keeps this season's statistics as those of the last season, and starts new ones.
    void NewSeason();

    /// An invalid value means all time.
    UserSeasonRecords& Of(RecordCategory category);

    /// Returns how often the reported bosses came in each of the first rounds, and the percentage that was beaten, for
    /// the report at the end of a match. Both numbers are at most 99.
    std::string GetBossStatsAsString(int roundCount) const;
};
