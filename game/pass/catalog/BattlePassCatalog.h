#pragma once

#include "game/goods/Goods.h"

#include <vector>

class CatalogCheck;

/// The numbers of a season's pass. Without a catalog, a pass has no daily limit, no bonus coins and no rewards.
struct BattlePassData {
    int unlockTierPrice = 0;   ///< In gems.
    int passTierLength = 1;    ///< In points.
    int coinsPerBonusTier = 0; ///< Paid at the end of the season for each tier beyond the last one.
    int maxBonusCoins = 0;     ///< The upper limit for these coins.
    bool displaySeasonName = false, displaySeasonNumber = false;
    int plusTiers = 0;  ///< Tiers that can be bought together with the premium pass.
    int dailyLimit = 0; ///< Points per day without the premium pass. 0 means no limit.

    void Describe(engine::Fields& f);
};

struct BattlePassRewardInfo : RewardLine {
    int tier = 0;    ///< Starts at 1.
    int premium = 0; ///< 1 on the premium track, 0 on the free track.
    bool feature = false;
    int playerToShow = -1; ///< The id of a card to show next to the reward, or -1.

    void Describe(engine::Fields& f);
};

/// The pass of a season. There is one for each month.
struct BattlePassCatalog {
    BattlePassData data;
    std::vector<BattlePassRewardInfo> rewards;

    void Describe(engine::Fields& f);
    void Check(CatalogCheck& check) const;
    void Audit(CatalogCheck& check) const;
    int TierCount() const;

    /// Returns the pass of the season's month. If there is none, returns the pass of the current calendar month.
    static const BattlePassCatalog& OfSeason(int season);
};
