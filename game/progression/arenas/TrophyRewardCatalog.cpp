#include "game/progression/arenas/TrophyRewardCatalog.h"

#include "game/core/bundles/Catalog.h"

#include <set>

void TrophyRewardCatalog::Describe(engine::Fields& f) { f("rewards", rewards); }

void TrophyRewardCatalog::Check(CatalogCheck& check) const {
    check.That(!rewards.empty(), "there are no rewards");
    std::set<int> ids;
    for (const TrophyRewardInfo& reward : rewards)
        check.That(ids.insert(reward.uniqueID).second, "two rewards have the id {}", reward.uniqueID);
}

static Catalog<TrophyRewardCatalog> trophyRewardCatalog("data/trophyRewards", &AssetManager::LoadTrophyRewardData);

const TrophyRewardCatalog& TrophyRewardCatalog::Current() { return trophyRewardCatalog.Get(); }
