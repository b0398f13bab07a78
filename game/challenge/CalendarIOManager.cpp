/*
 * Keeps the medals of a month as one integer pref per day and derives ranks from them.
 * InitTournament scans the stored months and reduces each to its totals; the month and global
 * ranking functions then work on that list without reading the prefs again. Saving a month writes
 * all of its days, zeros included, which is what makes the month visible to the scan.
 */
#include "game/challenge/CalendarIOManager.h"

#include "game/challenge/GameSettings.h"
#include "game/persistence/prefs/NbPrefs.h"

#include <numeric>

namespace CalendarIOManager {

// Testing the key of the first day is enough, because SaveMonthRanking writes the days of a month
// together.
bool HasMonthRanking(ChallengeDate month) { return NbPrefs::HasKey(month.FirstOfMonth().FormatAsMedalKey()); }

MonthRanking LoadMonthRanking(ChallengeDate month) {
    // Starts at 0 throughout, so days without a key and entries past the end of the month, such as
    // index 30 in April, count as not won.
    MonthRanking ranking{};
    for (ChallengeDate date = month.FirstOfMonth(); date.day <= month.DaysInMonth(); ++date.day) {
        const std::string key = date.FormatAsMedalKey();
        if (NbPrefs::HasKey(key)) ranking[date.day - 1] = NbPrefs::GetInt(key); // reading a missing key would store it
    }
    return ranking;
}

void SaveMonthRanking(ChallengeDate month, const MonthRanking& ranking) {
    for (ChallengeDate date = month.FirstOfMonth(); date.day <= month.DaysInMonth(); ++date.day)
        NbPrefs::SetInt(date.FormatAsMedalKey(), ranking[date.day - 1]);
}

int GetDayMedal(ChallengeDate date) {
    return HasMonthRanking(date) ? LoadMonthRanking(date).at(std::min(date.day, 31) - 1) : 0;
}

int CountMedals(const MonthRanking& ranking) { return std::accumulate(ranking.begin(), ranking.end(), 0); }

CalendarMonthData CreateTournamentData(ChallengeDate month) {
    return {month.year, month.month, CountMedals(LoadMonthRanking(month)), month.DaysInMonth()};
}

Tournament InitTournament() {
    const ChallengeDate thisMonth = ChallengeDate::Today().FirstOfMonth();
    ChallengeDate month{2019, 10, 1};
    while (month < thisMonth && !HasMonthRanking(month)) month = month.FirstOfMonth(1);
    Tournament months;
    for (; HasMonthRanking(month); month = month.FirstOfMonth(1)) months.push_back(CreateTournamentData(month));
    return months;
}

// Thresholds are medals per month and must ascend, because the loop stops at the first one missed.
// With thresholds {5, 10, 20}, 20 medals in 2 months reach 10 and 20 but not 40, so the rank is 2
// and MedalToNextType returns 40 - 20 = 20.
int RankOf(int earn, int monthCount) {
    const std::vector<int>& thresholds = GameSettings::Instance().calendarRankLevelUp;
    int rank = 0;
    while (rank < std::ssize(thresholds) && earn >= monthCount * thresholds[rank]) ++rank;
    return rank;
}

int MedalToNextType(int earn, int monthCount) {
    const std::vector<int>& thresholds = GameSettings::Instance().calendarRankLevelUp;
    const int rank = RankOf(earn, monthCount);
    return rank < std::ssize(thresholds) ? monthCount * thresholds[rank] - earn : 0;
}

CalendarInfoData GetMonthRankingData(ChallengeDate month, const Tournament& tournament) {
    CalendarMonthData found;
    for (const CalendarMonthData& each : tournament)
        if (each.year == month.year && each.month == month.month) found = each;
    return {MedalToNextType(found.earn, 1), found.earn, found.total};
}

CalendarInfoData GetGlobalRankingData(const Tournament& tournament) {
    CalendarInfoData sum;
    for (const CalendarMonthData& month : tournament) {
        sum.earn += month.earn;
        sum.total += month.total;
    }
    // For an empty tournament each threshold is multiplied by 0, so 0 medals reach them all and
    // needToNext is 0.
    sum.needToNext = MedalToNextType(sum.earn, static_cast<int>(tournament.size()));
    return sum;
}

} // namespace CalendarIOManager
