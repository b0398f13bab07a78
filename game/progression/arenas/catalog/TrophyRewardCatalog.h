#pragma once

#include "game/goods/Goods.h"

#include <vector>

class CatalogCheck;

struct TrophyRewardInfo : RewardLine {
    int trophy = 0; ///< The trophies that the player needs to claim the reward.
    int upgradeLevel = 0;
    void Describe(engine::Fields& f);
};

/// The rewards of the trophy road.
struct TrophyRewardCatalog {
    std::vector<TrophyRewardInfo> rewards;

    void Describe(engine::Fields& f);
    void Check(CatalogCheck& check) const;
    void Audit(CatalogCheck& check) const;
    /// Returns the catalog from the loaded content, or an empty one if the content has none.
    static const TrophyRewardCatalog& Current();
};
