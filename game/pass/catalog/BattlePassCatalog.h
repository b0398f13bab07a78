#pragma once

#include "game/goods/Goods.h"

#include <vector>

class CatalogCheck;

/// The numbers of a season's pass. Without a catalog a pass has no limits, no bank and nothing to reach.
struct BattlePassData {
    int unlockTierPrice = 0;   ///< Gems for the next tier.
    int passTierLength = 1;    ///< Points for each tier.
    int coinsPerBonusTier = 0; ///< Paid at the season's end for each tier beyond the last one,
    int maxBonusCoins = 0;     ///< up to this many.
    bool displaySeasonName = false, displaySeasonNumber = false;
    int plusTiers = 0;  ///< Tiers that can be bought with the premium pass.
    int dailyLimit = 0; ///< Points a day without the premium pass; 0 is no limit.

    void Describe(engine::Fields& f);
};

struct BattlePassRewardInfo : RewardLine {
    int tier = 0;    ///< From 1.
    int premium = 0; ///< 1 when only the premium pass has it.
    bool feature = false;
    int playerToShow = -1; ///< A card that is shown beside the reward.

    void Describe(engine::Fields& f);
};

/// The pass of a season: there is one for each month.
struct BattlePassCatalog {
    BattlePassData data;
    std::vector<BattlePassRewardInfo> rewards;

    void Describe(engine::Fields& f);
    void Check(CatalogCheck& check) const;
    void Audit(CatalogCheck& check) const;
    int TierCount() const;

    /// The pass of the season's month, or of the calendar's where there is none.
    static const BattlePassCatalog& OfSeason(int season);
};
