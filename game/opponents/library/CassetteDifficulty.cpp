/*
 * Decides how hard the player's next recorded opponent should be. `Of` finds a bucket's thresholds
 * in the published table, and `GetCassetteDifficulty` compares them with the results, deck history
 * and owed easy duels in the player's saved data. It can lower that saved counter, so call it when
 * a duel is really being set up, not just to look.
 */
#include "game/opponents/library/CassetteDifficulty.h"

#include "game/battle/match/GameController.h"
#include "game/battle/match/history/MatchHistoryFile.h"
#include "game/core/bundles/Catalog.h"
#include "game/opponents/library/CassetteShelf.h"
#include "game/persistence/record/UserData.h"
#include "game/persistence/record/fields/CounterFields.h"

namespace {

struct StreakBeforeEasyOrHardCassette {
    std::vector<BucketStreakInfo> PVP_Streaks;
    void Describe(engine::Fields& f) { f("PVP_Streaks", PVP_Streaks); }
};

Catalog<StreakBeforeEasyOrHardCassette> streakCatalog("data/PVP_Streaks", &AssetManager::LoadPVPStreaks);

/// Returns the player's recent win rate in percent, or 50 unless they have played more than `matches`.
float RecentWinrate(int matches) {
    UserData& player = *UserData::Instance();
    const auto played = std::ssize(player.userDataInfo.counters.userRecords.Of(RecordCategory::AllTime).winRecord);
    // At 50, neither the test for 100 nor the one for 0 in `GetCassetteDifficulty` succeeds. With
    // a threshold of 3, a streak therefore counts from the fourth recorded match on.
    return played > matches ? player.GetWinrate(RecordCategory::AllTime, matches) : 50;
}

bool KeepsOneDeck(int duels) {
    constexpr std::size_t matchesLookedAt = 100;
    const std::vector<MatchData> history = MatchHistoryFile::ReadNewest(matchesLookedAt);
    if (std::ssize(history) <= duels) return false;
    const MatchData* last = nullptr;
    for (const MatchData& match : history) {
        if (!GameController::MatchIsPvP(match.type)) continue;
        if (last == nullptr) last = &match;
        // The order of the towers doesn't matter. The first duel found is compared with itself, so
        // it counts too: with `duels` at 3, two more must match it.
        if (!std::ranges::is_permutation(match.player.towerIDs, last->player.towerIDs)) return false;
        if (--duels <= 0) return true;
    }
    return false;
}

} // namespace

BucketStreakInfo BucketStreakInfo::Of(const std::string& bucket) {
    const auto [least, most] = CassetteShelf::GetMinMaxFromTrophyBucket(bucket);
    for (const BucketStreakInfo& row : streakCatalog.Get().PVP_Streaks)
        if (CassetteShelf::BucketName(row.trophyBracketMin, row.trophyBracketMax) == bucket) return row;
    engine::Log::Warning("StreakBeforeEasyOrHardCassette bucket {} not found in dictionary! Reverting to default",
                         bucket);
    // The other fields keep their defaults, so both streaks are 3.
    return {least, most};
}

CassetteDifficulty BucketStreakInfo::GetCassetteDifficulty() const {
    using enum CassetteDifficulty;
    // This comes before the owed duels, so that a winning streak doesn't use them up.
    if (RecentWinrate(winStreakBeforeHardCassette) >= 100)
        return KeepsOneDeck(sameDeckBeforePinchCassette) ? Pinch : Hard;
    int& owed = UserData::Instance()->userDataInfo.counters.easyMatchupsRemaining;
    if (owed <= 0) return RecentWinrate(loseStreakBeforeEasyCassette) <= 0 ? Easy : Normal;
    --owed;
    return Easy;
}

void BucketStreakInfo::Describe(engine::Fields& f) {
    f("trophyBracketMin", trophyBracketMin)("trophyBracketMax", trophyBracketMax);
    f("loseStreakBeforeEasyCassette", loseStreakBeforeEasyCassette);
    f("winStreakBeforeHardCassette", winStreakBeforeHardCassette)("useWavesForDifficulty", useWavesForDifficulty);
    f("sameDeckBeforePinchCassette", sameDeckBeforePinchCassette);
}
