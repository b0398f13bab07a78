#pragma once

#include "game/goods/Goods.h"

#include <vector>

class CatalogCheck;

struct TrophyRewardInfo : RewardLine {
    int trophy = 0; ///< Claimable with this many trophies.
    int upgradeLevel = 0;
    void Describe(engine::Fields& f);
};

/// The rewards of the trophy road, in the order of their trophies.
struct TrophyRewardCatalog {
    std::vector<TrophyRewardInfo> rewards;

    void Describe(engine::Fields& f);
    void Check(CatalogCheck& check) const;
    void Audit(CatalogCheck& check) const;
    /// The catalog of the loaded content; empty when there is none.
    static const TrophyRewardCatalog& Current();
};
