#pragma once

#include "game/persistence/record/RecordTopic.h"

struct BattlePassCatalog;
struct RewardLine;

/// Points and claims on the season's pass.
class BattlePassProgress : RecordTopic {
public:
    explicit BattlePassProgress(UserData& user) : RecordTopic(user) {}

    /// The season that the player's hearts and claims belong to. It lags behind the calendar until the change has run.
    /// Without a player it is the calendar's.
    static int PassSeason();
    /// The pass of that season.
    static const BattlePassCatalog& SeasonPass();

    int GetBattlePassPoints() const;
    /// Capped, only what the daily limit leaves is added.
    void SetBattlePassPoints(int points, bool useDailyCap, bool allowDecrease = false);
    /// Begins a new day of the daily limit when there is one.
    void UpdateBattlePassTimeStamp();
    bool HasHitBattlePassDailyLimit() const;

    int BattlePassTier() const;
    int BattlePassCurrentTierPoints() const;
    void UnlockNextTier();
    void UnlockPlusTiers(int tiers);

    bool IsBattlePassUnlocked() const; ///< The premium pass.
    void UnlockBattlePass(bool unlock);

    bool HasReceivedBattlePassReward(int uniqueId, bool premium) const;
    /// What takes the place of a reward has its id below 0. Both are claimed then, as older versions know only the one.
    bool RequestBattlePassReward(const RewardLine& reward, bool premium, int tier = 0);

    /// Pays the premium pass's bonus at the end of a season and answers its coins.
    int RewardBattlePassBonusBank();
    /// What the bank holds, whether or not the player has the pass that it takes to be paid.
    int BattlePassBonusCoins() const;

    /// Tells the developers whether this player has the premium pass: none may get lost unnoticed.
    void UpdateBattlePassOnFirebaseMonitoringDb() const;
};
