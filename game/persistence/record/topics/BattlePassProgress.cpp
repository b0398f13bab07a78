/*
 * Keeps the points, premium state and claims of the season's pass in the player's record. Changes
 * of points run through `SetBattlePassPoints`, which applies the limits, saves, and then raises
 * the events. Tiers aren't stored but derived from the points and the pass's tier length, so the
 * two can't disagree. Limits and lengths come from the pass of the record's season, which keeps
 * old points from being measured by a new season's tiers.
 */
#include "game/persistence/record/topics/BattlePassProgress.h"

#include "engine/core/DateTime.h"
#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "game/core/time/Seasons.h"
#include "game/core/utilities/Saturating.h"
#include "game/pass/catalog/BattlePassCatalog.h"
#include "game/persistence/prefs/NbPrefs.h"
#include "game/persistence/prefs/PlayerPrefsHandler.h"
#include "game/persistence/record/UserData.h"
#include "game/persistence/record/fields/FlagFields.h"
#include "game/persistence/record/fields/PassFields.h"
#include "services/functions/CloudFunctions.h"
#include "services/signin/SignIn.h"

namespace {
const BattlePassData& Pass() { return BattlePassProgress::SeasonPass().data; }
} // namespace

int BattlePassProgress::PassSeason() {
    const int stored =
        UserData::FinishedLoading() ? UserData::Instance()->userDataInfo.pass.currentBattlePassSeason : 0;
    // A stored season below 1 counts as not set, so the calendar decides.
    return stored >= 1 ? stored : Seasons::Current();
}

const BattlePassCatalog& BattlePassProgress::SeasonPass() { return BattlePassCatalog::OfSeason(PassSeason()); }

int BattlePassProgress::GetBattlePassPoints() const { return Info().pass.battlePassPoints; }

void BattlePassProgress::SetBattlePassPoints(int points, bool useDailyCap, bool allowDecrease) {
    const int before = Info().pass.battlePassPoints;
    // A lower value is raised to the current points, so the call then gains 0 but still saves and
    // raises the events.
    if (!allowDecrease) points = std::max(points, before);
    if (useDailyCap) {
        // Has to run before the time stamp is renewed below, which would hide that a new day has
        // begun.
        UpdateBattlePassTimeStamp();
        int& today = Info().pass.battlePassPointsToday;
        today = SaturatingSum(today, points - before);
        Info().pass.battlePassDayTimestampTicks = Now();
        if (HasHitBattlePassDailyLimit()) {
            // Takes back what exceeds the limit. With a limit of 100, 80 points today and a change
            // from 500 to 550, `today` becomes 130, so 30 are cut: the player gets 520 and `today`
            // ends at 100. The lower bound `before` matters if `today` was already over the limit,
            // since the cut would then take away older points.
            points = std::max(points - (today - Pass().dailyLimit), before);
            today = Pass().dailyLimit;
        }
    }
    Info().pass.battlePassPoints = std::max(points, 0);
    Save();
    UserData::OnBattlePassPointsGained(Info().pass.battlePassPoints - before);
    UserData::OnBattlePassChange();
}

void BattlePassProgress::UpdateBattlePassTimeStamp() {
    const engine::DateTime last{Info().pass.battlePassDayTimestampTicks}, now{Now()};
    // Compares calendar days, not elapsed hours: 23:50 and 00:10 are different days. A time stamp
    // still at 0 also counts as another day.
    if (last.Midnight() == now.Midnight()) return;
    Info().pass.battlePassPointsToday = 0;
    SaveLocally();
}

bool BattlePassProgress::HasHitBattlePassDailyLimit() const {
    // The premium pass lifts the limit, and a limit of 0 or less means that there is none.
    return !IsBattlePassUnlocked() && Pass().dailyLimit > 0 && Info().pass.battlePassPointsToday >= Pass().dailyLimit;
}

int BattlePassProgress::BattlePassTier() const {
    // With a tier length of 100, 250 points are tier 2 with 50 points in it. Without a valid
    // length the tier stays 0 and all points count as the current tier's, which also avoids a
    // division by zero.
    return Pass().passTierLength > 0 ? GetBattlePassPoints() / Pass().passTierLength : 0;
}
int BattlePassProgress::BattlePassCurrentTierPoints() const {
    return Pass().passTierLength > 0 ? GetBattlePassPoints() % Pass().passTierLength : GetBattlePassPoints();
}

void BattlePassProgress::UnlockNextTier() {
    // Adds a full tier length, so progress within the tier is kept: at length 100, 250 becomes
    // 350. The daily limit doesn't apply.
    SetBattlePassPoints(SaturatingSum(GetBattlePassPoints(), Pass().passTierLength), false);
}

void BattlePassProgress::UnlockPlusTiers(int tiers) {
    // Set before the points, so that the save and the events in the next call already include it.
    Info().pass.plusTiers = tiers;
    SetBattlePassPoints(SaturatingSum(GetBattlePassPoints(), Pass().passTierLength * tiers), false);
    // Read after the points were raised, so the stored tier includes the added ones.
    NbPrefs::SetInt("lastBattlePassTier", BattlePassTier());
}

bool BattlePassProgress::IsBattlePassUnlocked() const { return Info().pass.isVip; }

void BattlePassProgress::UnlockBattlePass(bool unlock) {
    // Must come first, because the report below reads the state back through
    // `IsBattlePassUnlocked`.
    Info().pass.isVip = unlock;
    PlayerPrefsHandler::MaxCoopMode.Set(unlock ? FlagFields::coopPlaysWithPremium : FlagFields::coopPlays);
    if (unlock) UpdateBattlePassOnFirebaseMonitoringDb();
    else PlayerPrefsHandler::SetSeenPassUnlockAnim(false);
    Save();
    UserData::OnVipChange(unlock);
    UserData::OnBattlePassChange();
}

bool BattlePassProgress::HasReceivedBattlePassReward(int uniqueId, bool premium) const {
    return Contains(premium ? Info().pass.battlePassPremiumProgress : Info().pass.battlePassFreeProgress, uniqueId);
}

bool BattlePassProgress::RequestBattlePassReward(const RewardLine& reward, bool premium, int tier) {
    auto& claimed = premium ? Info().pass.battlePassPremiumProgress : Info().pass.battlePassFreeProgress;
    const auto source = premium ? RewardSource::BattlePassVIP : RewardSource::BattlePass;
    if (!user.Claim(claimed, reward.uniqueID, reward, source, tier)) return false;
    // Reached only if the claim succeeded. For id -12 this adds 12, so
    // `HasReceivedBattlePassReward` also returns true for the replaced reward on the same track.
    if (reward.uniqueID < 0) claimed.push_back(-reward.uniqueID);
    UserData::OnBattlePassChange();
    return true;
}

// Counts the tiers beyond the pass's regular ones: tier 53 of a pass with 50 gives 3. The wide
// type keeps the product with the coins per tier from overflowing an int.
static std::int64_t BonusTiersAt(int tier) { return std::max(tier - BattlePassProgress::SeasonPass().TierCount(), 0); }

int BattlePassProgress::BattlePassBonusCoins() const {
    const std::int64_t coins = BonusTiersAt(BattlePassTier()) * Pass().coinsPerBonusTier;
    // The cap applies before the earlier payment is subtracted, so it limits the season's total.
    // With 600 coins earned, a cap of 500 and 100 already paid, 400 remain.
    return std::max(static_cast<int>(std::min<std::int64_t>(coins, Pass().maxBonusCoins)) - Info().pass.bonusCoinsPaid,
                    0);
}

int BattlePassProgress::RewardBattlePassBonusBank() {
    if (!IsBattlePassUnlocked()) return 0;
    const int coins = BattlePassBonusCoins();
    user.AddFreemiumCurrency(coins);
    // Recording the payment makes a repeated call pay only what was added since, or 0.
    Info().pass.bonusCoinsPaid += coins;
    UserData::OnBonusBankPaid(BonusTiersAt(BattlePassTier()), coins);
    return coins;
}

namespace {
struct PassReport {
    std::string uid, nickname, game;
    bool hasBattlePass;
    void Describe(engine::Fields& f) {
        f("uid", uid)("nickname", nickname)("hasBattlePass", hasBattlePass)("game", game);
    }
};
} // namespace

void BattlePassProgress::UpdateBattlePassOnFirebaseMonitoringDb() const {
    const PassReport report = {services::SignIn::Instance().UserId(), user.Nickname(), "Korvane",
                               IsBattlePassUnlocked()};
    services::CloudFunctions::Instance().Post(
        "/api/battlePassCheck", engine::ToJson(report), [](const services::Answer<std::string>& answer) {
            if (!answer) engine::Log::Warning("The premium pass wasn't reported: {}", answer.error);
        });
}
