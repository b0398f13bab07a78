#include "game/persistence/record/topics/SeasonRollover.h"

#include "engine/core/Log.h"
#include "game/persistence/prefs/NbPrefs.h"
#include "game/persistence/prefs/PlayerPrefsHandler.h"
#include "game/core/time/Seasons.h"
#include "game/persistence/record/UserData.h"
#include "game/progression/arenas/catalog/TrophyRewardCatalog.h"
#include "game/persistence/record/fields/ClaimFields.h"
#include "game/persistence/record/fields/CounterFields.h"
#include "game/persistence/record/fields/PassFields.h"

using engine::DateTime;

bool SeasonRollover::IsNewSeason() const {
    const int stored = Info().pass.currentBattlePassSeason; // 0 until the menu has given the player a season
    return stored >= 1 && stored < Seasons::Current();
}

NewSeasonInfo SeasonRollover::NewSeason() {
    const int season = Seasons::Current();
    NewSeasonInfo changes{user.TotalTrophies(), season - 1, GetResetTrophies(), season, 0};
    UserData::OnSeasonChanging(Info().pass.currentBattlePassSeason, season);

    changes.coinsBanked = user.RewardBattlePassBonusBank(); // by the pass of the season that ends
    Info().pass.currentBattlePassSeason = season;
    Info().pass.battlePassFreeProgress.clear();
    Info().pass.battlePassPremiumProgress.clear();
    Info().pass.battlePassPoints = 0;
    Info().pass.battlePassPointsToday = 0;
    Info().pass.battlePassDayTimestampTicks = Now();
    NbPrefs::SetInt("lastBattlePassTier", 0); // or no tier below last season's would be celebrated
    user.UnlockBattlePass(false);
    user.ResetDailyCheckinRewardProgress();

    user.SetTrophyRecord(changes.oldTrophy, changes.oldSeason);
    user.SetTotalTrophyAmount(changes.newTrophy);
    ResetReceivedRewards();

    Info().counters.userRecords.NewSeason();
    Info().pass.lastRolloverFinished = season;
    Save();
    UserData::OnQuestSeasonStart();
    UserData::OnNewSeason();
    return changes;
}

int SeasonRollover::GetResetTrophies() const { return std::min(user.TotalTrophies(), trophyResetLevel); }

void SeasonRollover::ResetReceivedRewards() {
    for (const TrophyRewardInfo& reward : TrophyRewardCatalog::Current().rewards)
        if (reward.trophy > trophyResetLevel) std::erase(Info().claims.trophyRewardsProgress, reward.uniqueID);
}

bool SeasonRollover::HasTooManyCheckIns() const {
    return DateTime{Now()}.Day() < std::ssize(Info().claims.dailyCheckInProgress); // there is one a day
}

bool SeasonRollover::HasStaleSeasonData(const std::vector<int>& completeQuestCategories) const {
    if (Info().pass.currentBattlePassSeason != Seasons::Current()) return false;
    const auto impossible = [](int category) { return IsImpossibleQuestWeek({Now()}, category); };
    return HasTooManyCheckIns() ||
           std::any_of(completeQuestCategories.begin(), completeQuestCategories.end(), impossible);
}

void SeasonRollover::ClearStaleSeasonData() {
    if (HasTooManyCheckIns()) {
        engine::Log::Error(
            "[Failsafe] Stale season data: DailyCheckInProgress count ({}) > current day ({}). Resetting.",
            Info().claims.dailyCheckInProgress.size(), DateTime{Now()}.Day());
        user.ResetDailyCheckinRewardProgress();
    }
    Save();
    UserData::OnQuestSeasonStart();
}

bool SeasonRollover::IsImpossibleQuestWeek(DateTime date, int questCategory) {
    return (questCategory == WeekThree && date.Day() < 8) || (questCategory == WeekFour && date.Day() < 15);
}
