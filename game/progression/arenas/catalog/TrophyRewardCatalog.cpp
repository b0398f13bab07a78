#include "game/progression/arenas/catalog/TrophyRewardCatalog.h"

#include "game/core/bundles/Catalog.h"
#include "game/goods/RewardKind.h"
#include "game/progression/arenas/catalog/ArenaCatalog.h"

#include <set>

void TrophyRewardInfo::Describe(engine::Fields& f) {
    f("trophy", trophy);
    RewardLine::Describe(f);
    f("upgradeLevel", upgradeLevel);
}

void TrophyRewardCatalog::Describe(engine::Fields& f) { f("rewards", rewards); }

void TrophyRewardCatalog::Check(CatalogCheck& check) const {
    check.That(!rewards.empty(), "there are no rewards");
    std::set<int> ids;
    for (const TrophyRewardInfo& reward : rewards)
        check.That(ids.insert(reward.uniqueID).second, "two rewards have the id {}", reward.uniqueID);
}

void TrophyRewardCatalog::Audit(CatalogCheck& check) const {
    // The trophy road also shows the arena after its last reward. That can't be the catalog's last arena, which only
    // marks the end of the one before it.
    const std::vector<ArenaInfo>& arenas = ArenaCatalog::Current().arena;
    const int limit = arenas.at(arenas.size() - 2).trophyMin;
    for (const TrophyRewardInfo& reward : rewards) {
        // The check runs with a new player in the first arena, whose cards are available in all later ones as well.
        check.That(RewardKind::CanGive(reward), "reward {} can't be given", reward.uniqueID);
        check.That(reward.trophy < limit, "reward {} must lie below {} trophies", reward.uniqueID, limit);
    }
}

static Catalog<TrophyRewardCatalog> trophyRewardCatalog("data/trophyRewards", &AssetManager::LoadTrophyRewardData);

const TrophyRewardCatalog& TrophyRewardCatalog::Current() { return trophyRewardCatalog.Get(); }
