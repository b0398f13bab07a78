/*
 * Adds up match results by period and by boss, and derives rates and a compact report from them. A
 * finished match goes into both the all-time and this season's records, and a new season turns the
 * latter into last season's. The maps carry a placeholder under -1 whose values are negative, so
 * sums and searches have to keep it out. Queries look entries up with `find`, because `[]` would
 * add the missing ones.
 */
#include "game/persistence/record/fields/UserRecords.h"

#include <cmath>

namespace {
/// Older files may lack the placeholder entry.
template <class Map, class Value> void KeepPlaceholder(Map& map, const Value& none) { map.try_emplace(-1, none); }

constexpr PvpTowerStats noPvpStats = {-1, -1, -1};
constexpr CoopTowerStats noCoopStats = {-1, -1};
} // namespace

void PvpTowerStats::Describe(engine::Fields& f) { f("uses", uses)("wins", wins)("losses", losses); }
void CoopTowerStats::Describe(engine::Fields& f) { f("uses", uses)("waves", waves); }

// ---------------------------------------------------------------- one period

void UserSeasonRecords::Describe(engine::Fields& f) {
    f("victories", victories)("defeats", defeats)("winRecord", winRecord)("bestWave", bestWave);
    f("favouriteTowerId", favouriteTowerId)("highestTrophies", highestTrophies)("recordingRecord", recordingRecord);
    f("PvpTowerUsage", PvpTowerUsage)("CoopTowerUsage", CoopTowerUsage);
    // Has to follow the fields above, which may replace the maps. An entry that is already there
    // stays as it is.
    KeepPlaceholder(PvpTowerUsage, noPvpStats);
    KeepPlaceholder(CoopTowerUsage, noCoopStats);
}

void UserSeasonRecords::GameEnded(const std::vector<int>& cards, bool victory, int totalTrophies) {
    for (const int card : cards) {
        // A card's first match creates its entry with zeros, so the counts below need no special
        // case.
        PvpTowerStats& stats = PvpTowerUsage[card];
        ++stats.uses;
        ++(victory ? stats.wins : stats.losses);
    }
    winRecord.push_back(victory);
    ++(victory ? victories : defeats);
    highestTrophies = std::max(highestTrophies, totalTrophies);
}

void UserSeasonRecords::CoopGameEnded(const std::vector<int>& cards, int waves) {
    for (const int card : cards) {
        CoopTowerStats& stats = CoopTowerUsage[card];
        ++stats.uses;
        stats.waves += waves;
    }
    bestWave = std::max(bestWave, waves);
}

float UserSeasonRecords::GetWinRate(int games) const {
    // Limits the window to the results that exist, so that `end() - count` can't go before the
    // start. After win, loss, win, win, a request for 3 games looks at the last three and gives
    // 2/3; a request for 10 looks at all four and gives 0.75.
    const auto count = std::min<std::ptrdiff_t>(std::max(games, 0), std::ssize(winRecord));
    const auto wins = std::count(winRecord.end() - count, winRecord.end(), true);
    return count > 0 ? static_cast<float>(wins) / static_cast<float>(count) : NAN;
}

int UserSeasonRecords::GetFavouriteTower() {
    // Starting at 0 keeps out the placeholder, whose uses are negative. On a tie, the card that
    // competed first stays.
    int best = 0;
    const auto compete = [&](int card, int uses) {
        if (uses <= best) return;
        best = uses;
        favouriteTowerId = card;
    };
    // Duel and co-op uses count together: a card with 4 and 3 competes with 7. The second loop is
    // for cards used only in co-op; a card in both maps can't beat its own sum there.
    for (const auto& [card, stats] : PvpTowerUsage) compete(card, GetTowerUses(card));
    for (const auto& [card, stats] : CoopTowerUsage) compete(card, stats.uses);
    return favouriteTowerId;
}

float UserSeasonRecords::GetTowerWinrate(int card) const {
    const auto found = PvpTowerUsage.find(card);
    if (found == PvpTowerUsage.end()) return 0;
    // `GameEnded` raises `uses` whenever it creates an entry, so a card recorded there has a
    // divisor of at least 1.
    return static_cast<float>(found->second.wins) / static_cast<float>(found->second.uses);
}

float UserSeasonRecords::GetAverageTowerWaves(int card) const {
    const auto found = CoopTowerUsage.find(card);
    if (found == CoopTowerUsage.end()) return 0;
    // Rounds to a whole number of waves. In the default rounding mode a half goes to the even
    // neighbour: 25 waves in 2 uses are 12.5, which gives 12.
    return std::nearbyint(static_cast<float>(found->second.waves) / static_cast<float>(found->second.uses));
}

int UserSeasonRecords::GetTowerUses(int card, bool ignorePVP, bool ignoreCoop) const {
    const auto pvp = PvpTowerUsage.find(card);
    const auto coop = CoopTowerUsage.find(card);
    return (ignorePVP || pvp == PvpTowerUsage.end() ? 0 : pvp->second.uses) +
           (ignoreCoop || coop == CoopTowerUsage.end() ? 0 : coop->second.uses);
}

// ---------------------------------------------------------------- bosses

void BossRecords::Describe(engine::Fields& f) {
    f("uniqueStat", uniqueStat)("TimesSeen", TimesSeen)("TimesKilled", TimesKilled)("TimesFailed", TimesFailed);
    for (auto* counts : {&TimesSeen, &TimesKilled, &TimesFailed}) KeepPlaceholder(*counts, -1);
}

void BossRecords::UpdateBossStats(int round, bool victory, int statCount) {
    // Creates the round in all three maps, so that a boss that was seen but not beaten has an
    // explicit 0 kills.
    for (auto* counts : {&TimesSeen, &TimesKilled, &TimesFailed}) counts->try_emplace(round, 0);
    ++TimesSeen[round];
    // Picks the map first and then the round, so each fight counts once as seen and once as either
    // killed or failed.
    ++(victory ? TimesKilled : TimesFailed)[round];
    uniqueStat += statCount;
}

int BossRecords::Count(const std::map<int, int>& counts, int round) {
    const auto found = counts.find(round);
    return found == counts.end() ? 0 : found->second;
}

int BossRecords::Total(const std::map<int, int>& counts) {
    int total = 0;
    // The placeholder's -1 would make the total one too low.
    for (const auto& [round, count] : counts)
        if (round != -1) total += count;
    return total;
}

// ---------------------------------------------------------------- all statistics

void UserRecords::Describe(engine::Fields& f) {
    f("allTimeRecords", allTimeRecords)("thisSeasonRecords", thisSeasonRecords);
    f("lastSeasonRecords", lastSeasonRecords)("AllBossRecords", AllBossRecords);
    KeepPlaceholder(AllBossRecords, BossRecords());
}

void UserRecords::GameEnded(const std::vector<int>& cards, bool victory, int totalTrophies) {
    allTimeRecords.GameEnded(cards, victory, totalTrophies);
    thisSeasonRecords.GameEnded(cards, victory, totalTrophies);
}

void UserRecords::CoopGameEnded(const std::vector<int>& cards, int waves) {
    allTimeRecords.CoopGameEnded(cards, waves);
    thisSeasonRecords.CoopGameEnded(cards, waves);
}

void UserRecords::BossResult(int boss, int round, bool victory, int statCount) {
    AllBossRecords[boss].UpdateBossStats(round, victory, statCount);
}

// The fresh record brings its own placeholders from the member defaults. What was last season's
// record until now is overwritten.
void UserRecords::NewSeason() { lastSeasonRecords = std::exchange(thisSeasonRecords, {}); }

UserSeasonRecords& UserRecords::Of(RecordCategory category) {
    if (category == RecordCategory::ThisSeason) return thisSeasonRecords;
    if (category == RecordCategory::LastSeason) return lastSeasonRecords;
    return allTimeRecords;
}

// Writes each boss's number, followed by a pair for each round from 0: times seen and percentage
// beaten. With one round, boss 6 seen 4 times and beaten 3 times starts the text with "6_4_75",
// and a boss never met adds "_9_0_0". A perfect 100 percent appears as 99.
std::string UserRecords::GetBossStatsAsString(int roundCount) const {
    constexpr int reportedBosses[] = {6, 9, 12, 3, 8};
    constexpr int most = 99; // so that every number has at most two digits
    std::string text;
    for (const int boss : reportedBosses) {
        text += fmt::format("{}{}", text.empty() ? "" : "_", boss);
        const auto records = AllBossRecords.find(boss);
        for (int round = 0; round < roundCount; ++round) {
            const int seen = records == AllBossRecords.end() ? 0 : records->second.GetTimesSeen(round);
            // The test for 0 does two jobs: it avoids dividing by zero, and it keeps `records`
            // from being dereferenced when the boss has no entry.
            const float percent = seen == 0 ? 0 : records->second.GetWinrate(round) * 100;
            text +=
                fmt::format("_{}_{}", std::min(seen, most), std::min(std::lround(percent), static_cast<long>(most)));
        }
    }
    return text;
}
