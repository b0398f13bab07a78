#pragma once

#include "game/persistence/record/RecordTopic.h"

struct BattlePassCatalog;
struct RewardLine;

/// The player's points on the season's pass, and the rewards claimed there.
class BattlePassProgress : RecordTopic {
public:
    explicit BattlePassProgress(UserData& user) : RecordTopic(user) {}

    /// Returns the season that the player's points and claims belong to. This stays the old one until the season change
    /// has run. Without a player, returns the calendar's season.
    static int PassSeason();
    /// Returns the pass of the season that `PassSeason` returns.
    static const BattlePassCatalog& SeasonPass();

    int GetBattlePassPoints() const;
    /// With `useDailyCap`, only adds what the daily limit still allows.
    void SetBattlePassPoints(int points, bool useDailyCap, bool allowDecrease = false);
    /// Resets the points that count towards the daily limit if a new day has begun.
    void UpdateBattlePassTimeStamp();
    bool HasHitBattlePassDailyLimit() const;

    int BattlePassTier() const;
    int BattlePassCurrentTierPoints() const;
    void UnlockNextTier();
    void UnlockPlusTiers(int tiers);

    bool IsBattlePassUnlocked() const; ///< Whether the player has the premium pass.
    void UnlockBattlePass(bool unlock);

    bool HasReceivedBattlePassReward(int uniqueId, bool premium) const;
    /// Claims a reward, and returns whether it was given. A negative id means that the reward replaces the one with the
    /// positive id. Both ids are then marked as claimed.
    bool RequestBattlePassReward(const RewardLine& reward, bool premium, int tier = 0);

    /// Pays the premium pass's bonus at the end of a season, and returns the coins paid.
    int RewardBattlePassBonusBank();
    /// Returns the coins in the bonus bank, even if the player lacks the premium pass that is needed to get them.
    int BattlePassBonusCoins() const;

    /// Tells the developers whether this player has the premium pass, so that they notice if passes get lost.
    void UpdateBattlePassOnFirebaseMonitoringDb() const;
};
