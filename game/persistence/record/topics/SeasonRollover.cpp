/*
 * Switches the record to another season when the month changes, and can switch back if the clock
 * was wrong. Values bound to a season are exchanged with a save file, so what the player had is
 * suspended and not lost, and a second file holds the season suspended before that. `IsNewSeason`
 * decides whether a switch is due, and `NewSeason` carries it out. Its order matters: decisions
 * and payouts that depend on the ending season come before the exchange, and the save comes after
 * it. The last methods find and clear progress that is impossible this early in the month.
 */
#include "game/persistence/record/topics/SeasonRollover.h"

#include "engine/core/Log.h"
#include "game/core/time/Seasons.h"
#include "game/persistence/prefs/NbPrefs.h"
#include "game/persistence/prefs/PlayerPrefsHandler.h"
#include "game/persistence/record/UserData.h"
#include "game/persistence/record/fields/ClaimFields.h"
#include "game/persistence/record/fields/CounterFields.h"
#include "game/persistence/record/fields/PassFields.h"
#include "game/persistence/saves/SaveFileManager.h"
#include "game/progression/arenas/catalog/TrophyRewardCatalog.h"

#include <utility>

using engine::DateTime;

namespace {

/// The suspended season: its number, and what the player had in it.
SaveFile& SuspendedSeason() { return SaveFileManager::GetSaveFile("PutAwaySeason"); }
/// The season that was suspended before `SuspendedSeason`. A clock may show two wrong months before it is right again.
SaveFile& SuspendedSeasonBefore() { return SaveFileManager::GetSaveFile("PutAwaySeasonBefore"); }

// `hadPass` tells whether the current season had the pass right after the last rollover. If it is
// false but the player has the pass now, they bought it since.
constexpr const char *seasonKey = "season", *monthKey = "monthBeforeBoth", *hadPassKey = "hadPass";

int Noted(const char* key, int otherwise, SaveFile& (*file)() = &SuspendedSeason) {
    // Until the saves are loaded, the fallback is returned and the file isn't touched.
    return SaveFileManager::LoadedStatus() == LoadStatus::Loaded ? file().Get(key, otherwise) : otherwise;
}

/// Exchanges a value between the record and the suspended season. A new season starts with `atFirst`.
template <class T> void Exchange(const char* key, T& value, T atFirst = {}) {
    // The old value must be read before `Set` overwrites the same key. If the record has 340
    // points and the file none, the record gets 0 and the file 340. Exchanging again brings the
    // 340 back.
    T other = SuspendedSeason().Get(key, std::move(atFirst));
    SuspendedSeason().Set(key, std::exchange(value, std::move(other)));
}

} // namespace

bool SeasonRollover::IsNewSeason() const {
    const int month = Seasons::Current(), open = Info().pass.currentBattlePassSeason;
    if (open < 1 || month < 1 || month == open) return false; // the player's first season needs no rollover
    // The lowest known month counts, so that a clock that was ahead doesn't block later seasons.
    // If month 9 was opened by mistake after 5, month 6 is below 9 but above 5 and starts a
    // season. An earlier month that isn't suspended, such as 4, changes nothing.
    return IsInSuspendedSeason() || month > std::min({open, Noted(seasonKey, open), Noted(monthKey, open)});
}

bool SeasonRollover::IsInSuspendedSeason() const {
    const int month = Seasons::Current();
    return month != Info().pass.currentBattlePassSeason &&
           (month == Noted(seasonKey, 0) || month == Noted(seasonKey, 0, &SuspendedSeasonBefore));
}

// From then on, any month after the present one counts as new, even if the open season has a
// higher number.
void SeasonRollover::EndSeasonNextMonth() { SuspendedSeason().Set(monthKey, Seasons::Current()); }

NewSeasonInfo SeasonRollover::NewSeason() {
    PassFields& pass = Info().pass;
    const int season = Seasons::Current(), ended = pass.currentBattlePassSeason;
    // Must be found out before the files and the record change below, as it depends on both.
    const bool returns = IsInSuspendedSeason();
    // A pass ends with its month. But if the clock goes back now, or went back last time, the month that ends may be a
    // wrong one. A pass that the player bought in that month is then kept.
    const bool isDoubtful = season < ended || ended < Noted(seasonKey, ended);
    // `hadPass` has to be read here, before the file may be overwritten.
    const bool keepsPass = isDoubtful && pass.isVip && !SuspendedSeason().Get(hadPassKey, false);
    const int keptPlusTiers = keepsPass ? pass.plusTiers : 0;
    // Brings the right season into the first file. Suppose 7 is open, 5 is suspended and 3 came
    // before it. If the month is 3, the files swap, and after the exchange 3 is open, with 7 and 5
    // suspended. If it is 8, the first file starts empty, 7 and 5 are suspended and 3 is dropped.
    // If it is 5, the files already fit.
    if (season != Noted(seasonKey, 0)) {
        const std::string last = SuspendedSeason().ToJson();
        SuspendedSeason().OverwriteWithJson(returns ? SuspendedSeasonBefore().ToJson() : "{}");
        SuspendedSeasonBefore().OverwriteWithJson(last);
    }
    NewSeasonInfo changes{user.TotalTrophies(), season - 1, 0, season, 0};
    UserData::OnSeasonChanging(ended, season);

    // The bank must be paid while the record still holds the ending pass. Going back to an earlier
    // season pays nothing.
    if (!returns || season > ended) changes.coinsBanked = user.RewardBattlePassBonusBank(); // for the ending pass
    Exchange(seasonKey, pass.currentBattlePassSeason, season);
    Exchange("freeProgress", pass.battlePassFreeProgress);
    Exchange("premiumProgress", pass.battlePassPremiumProgress);
    Exchange("points", pass.battlePassPoints);
    Exchange("pointsToday", pass.battlePassPointsToday);
    Exchange("dayTimestampTicks", pass.battlePassDayTimestampTicks, Now());
    Exchange("bonusCoinsPaid", pass.bonusCoinsPaid);
    Exchange("plusTiers", pass.plusTiers);
    // A local copy takes part in the exchange, so that a kept pass can be added before
    // `UnlockBattlePass` gets the result.
    bool isVip = pass.isVip;
    Exchange("isVip", isVip);
    isVip |= keepsPass;
    SuspendedSeason().Set(hadPassKey, isVip);
    user.UnlockBattlePass(isVip);
    // Tiers that the opened season brought along take precedence over the kept ones.
    if (keptPlusTiers > 0 && pass.plusTiers == 0) user.UnlockPlusTiers(keptPlusTiers);
    // Only celebrate what the player reaches from now on.
    PlayerPrefsHandler::SetSeenPassUnlockAnim(isVip);
    // Read after the exchange, so that it is the tier in the opened season.
    NbPrefs::SetInt("lastBattlePassTier", user.BattlePassTier());

    Exchange("checkIns", Info().claims.dailyCheckInProgress);
    Exchange("lastCheckInTicks", Info().claims.lastDailyCheckInTicks, std::int64_t{-1});

    if (!returns) user.SetTrophyRecord(changes.oldTrophy, changes.oldSeason);
    // Splits the trophies into a part that stays and a part that belongs to the season. If the
    // reset level were 4000, a player with 4600 would suspend 600 and start at 4000, and would
    // have 4600 again on return. A player with 3000 has nothing above the level and keeps all of
    // them.
    int trophiesAboveReset = changes.oldTrophy - GetResetTrophies();
    Exchange("trophiesAboveReset", trophiesAboveReset);
    // The total hasn't changed yet, so `GetResetTrophies` gives the same base as above.
    user.SetTotalTrophyAmount(GetResetTrophies() + trophiesAboveReset);
    changes.newTrophy = user.TotalTrophies();
    ExchangeRoadClaims();

    UserRecords& records = Info().counters.userRecords;
    // The season starts on a copy, because the real records are still needed unchanged for the
    // suspended file.
    UserRecords atFirst = records;
    atFirst.NewSeason();
    Exchange("thisSeasonRecords", records.thisSeasonRecords, atFirst.thisSeasonRecords);
    Exchange("lastSeasonRecords", records.lastSeasonRecords, atFirst.lastSeasonRecords);

    // Set after all exchanges, so a rollover that an exception breaks off isn't marked as
    // finished.
    pass.lastRolloverFinished = season;
    Save();
    UserData::OnQuestSeasonStart(SuspendedSeason());
    UserData::OnNewSeason();
    return changes;
}

int SeasonRollover::GetResetTrophies() const { return std::min(user.TotalTrophies(), trophyResetLevel); }

// Rewards above the reset level can be claimed again in a new season, since their trophies must be
// won again. Claims up to that level stay, as do ids that the catalog doesn't contain.
void SeasonRollover::ExchangeRoadClaims() {
    std::vector<int>& claims = Info().claims.trophyRewardsProgress;
    std::vector<int> claimsAboveReset;
    // `std::erase` both tests and removes: it returns 0 for a reward that wasn't claimed, which is
    // then not suspended.
    for (const TrophyRewardInfo& reward : TrophyRewardCatalog::Current().rewards)
        if (reward.trophy > trophyResetLevel && std::erase(claims, reward.uniqueID) > 0)
            claimsAboveReset.push_back(reward.uniqueID);
    Exchange("roadClaimsAboveReset", claimsAboveReset);
    claims.insert(claims.end(), claimsAboveReset.begin(), claimsAboveReset.end());
}

bool SeasonRollover::HasTooManyCheckIns() const {
    // On day 3, three check-ins are possible, but a fourth is not.
    return DateTime{Now()}.Day() < std::ssize(Info().claims.dailyCheckInProgress); // there is only one a day
}

bool SeasonRollover::HasStaleSeasonData(const std::vector<int>& completeQuestCategories) const {
    // While another season is open, its progress can't be judged by today's date.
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
    // Runs even if the check-ins were fine, because the quests alone may have been the reason for
    // the call.
    Save();
    UserData::OnQuestsTooEarly();
}

bool SeasonRollover::IsImpossibleQuestWeek(DateTime date, int questCategory) {
    // The third week can't be complete before day 8, nor the fourth before day 15. Day 7 is thus
    // too early for `WeekThree`, and day 8 is not.
    return (questCategory == WeekThree && date.Day() < 8) || (questCategory == WeekFour && date.Day() < 15);
}
