#include "game/progression/arenas/TrophyRewardCatalog.h"

#include "game/core/bundles/Catalog.h"

void TrophyRewardCatalog::Describe(engine::Fields& f) { f("rewards", rewards); }

const TrophyRewardCatalog& TrophyRewardCatalog::Current() {
    static auto& catalog = *new Catalog<TrophyRewardCatalog>(&AssetManager::LoadTrophyRewardData);
    return catalog.Get();
}
