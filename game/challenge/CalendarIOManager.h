#pragma once

#include "game/challenge/ChallengeDate.h"

#include <array>
#include <vector>

/// A month in the tournament, in which each day that was won earns a medal.
struct CalendarMonthData {
    int year = -1, month = -1;
    int earn = -1;  ///< Number of days won.
    int total = -1; ///< Number of days in the month.
};

/// The distance to the next rank, over one month or several.
struct CalendarInfoData {
    int needToNext = 0; ///< Medals missing for the next rank, or 0 at the highest.
    int earn = 0, total = 0;

    bool operator==(const CalendarInfoData&) const = default;
};

/// Stores in the prefs which days were won, and calculates ranks from them. A `month` can be given as any of its days.
namespace CalendarIOManager {

using MonthRanking = std::array<int, 31>; ///< 1 for each day that was won, or else 0.
using Tournament = std::vector<CalendarMonthData>;

/// Returns whether the month has a stored ranking. It gets one when it is displayed or when one of its days is won, but
/// not by being read.
bool HasMonthRanking(ChallengeDate month);
MonthRanking LoadMonthRanking(ChallengeDate month);
void SaveMonthRanking(ChallengeDate month, const MonthRanking& ranking);
int GetDayMedal(ChallengeDate date);

int CountMedals(const MonthRanking& ranking);
CalendarMonthData CreateTournamentData(ChallengeDate month);
/// Returns the months that have a ranking, from the first one up to the first gap.
Tournament InitTournament();
/// Returns the rank for `earn` medals in `monthCount` months. It is the number of thresholds that the medals reach.
int RankOf(int earn, int monthCount);
int MedalToNextType(int earn, int monthCount);
/// In the result, `earn` and `total` are -1 if the month isn't part of the tournament.
CalendarInfoData GetMonthRankingData(ChallengeDate month, const Tournament& tournament);
CalendarInfoData GetGlobalRankingData(const Tournament& tournament);

} // namespace CalendarIOManager
