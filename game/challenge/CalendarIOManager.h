#pragma once

#include "game/challenge/ChallengeDate.h"

#include <array>
#include <vector>

/// One month of the tournament.
struct CalendarMonthData {
    int year = -1, month = -1;
    int earn = -1;  ///< Days won,
    int total = -1; ///< of so many.
};

/// How far the next rank is, over one month or several.
struct CalendarInfoData {
    int needToNext = 0; ///< 0 at the top.
    int earn = 0, total = 0;

    bool operator==(const CalendarInfoData&) const = default;
};

/// Which days were won, kept in the prefs, and the ranks that follow from it. A month is named by any of its days.
namespace CalendarIOManager {

using MonthRanking = std::array<int, 31>; ///< For each day 0, or 1 when it was won.
using Tournament = std::vector<CalendarMonthData>;

/// Showing a month or winning one of its days gives it a ranking; reading doesn't.
bool HasMonthRanking(ChallengeDate month);
MonthRanking LoadMonthRanking(ChallengeDate month);
void SaveMonthRanking(ChallengeDate month, const MonthRanking& ranking);
int GetDayMedal(ChallengeDate date);

int CountMedals(const MonthRanking& ranking);
CalendarMonthData CreateTournamentData(ChallengeDate month);
/// The first unbroken run of months that have a ranking.
Tournament InitTournament();
/// How many thresholds these medals pass.
int RankOf(int earn, int monthCount);
int MedalToNextType(int earn, int monthCount);
/// `earn` and `total` are -1 for a month outside the tournament.
CalendarInfoData GetMonthRankingData(ChallengeDate month, const Tournament& tournament);
CalendarInfoData GetGlobalRankingData(const Tournament& tournament);

} // namespace CalendarIOManager
