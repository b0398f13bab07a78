#include "game/opponents/library/CassetteDifficulty.h"

#include "game/battle/match/GameController.h"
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

/// Percent. It takes more matches than those looked at to say anything.
float RecentWinrate(int matches) {
    UserData& player = *UserData::Instance();
    const auto played = std::ssize(player.userDataInfo.counters.userRecords.Of(RecordCategory::AllTime).winRecord);
    return played > matches ? player.GetWinrate(RecordCategory::AllTime, matches) : 50;
}

bool KeepsOneDeck(int duels) {
    const std::vector<UsedLoadout> history = UserData::Instance()->GetLastUsedLoadouts();
    if (std::ssize(history) <= duels) return false;
    const UsedLoadout* last = nullptr;
    for (const UsedLoadout& used : history | std::views::reverse) {
        if (!GameController::MatchIsPvP(static_cast<MatchType>(used.type))) continue;
        if (last == nullptr) last = &used;
        if (!std::ranges::is_permutation(used.playerTowerIDs, last->playerTowerIDs)) return false;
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
    return {least, most};
}

CassetteDifficulty BucketStreakInfo::GetCassetteDifficulty() const {
    using enum CassetteDifficulty;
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
