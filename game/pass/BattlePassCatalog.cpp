/*
 * Defines how a season's pass is read from its catalog, which conditions the data must meet, and
 * which pass is current. The `Describe` methods tie each field to its name in the data, so
 * renaming one of these strings breaks the link to existing catalogs.
 */
#include "game/pass/BattlePassCatalog.h"

#include "game/core/NbGameManager.h"
#include "game/core/bundles/Catalog.h"

#include <set>

void BattlePassData::Describe(engine::Fields& f) {
    f("unlockTierPrice", unlockTierPrice)("passTierLength", passTierLength)("coinsPerBonusTier", coinsPerBonusTier);
    f("maxBonusCoins", maxBonusCoins)("displaySeasonName", displaySeasonName);
    f("displaySeasonNumber", displaySeasonNumber)("plusTiers", plusTiers)("dailyLimit", dailyLimit);
}

void BattlePassRewardInfo::Describe(engine::Fields& f) {
    f("tier", tier);
    RewardLine::Describe(f);
    f("premium", premium)("feature", feature)("playerToShow", playerToShow);
}

void BattlePassCatalog::Describe(engine::Fields& f) { f("data", data)("rewards", rewards); }

int BattlePassCatalog::TierCount() const {
    std::set<int> tiers;
    // A tier can have several rewards, so only distinct numbers count: rewards for tiers 1, 1 and
    // 2 make two tiers.
    for (const BattlePassRewardInfo& reward : rewards) tiers.insert(reward.tier);
    return static_cast<int>(tiers.size());
}

void BattlePassCatalog::Check(CatalogCheck& check) const {
    check.That(!rewards.empty(), "there are no rewards");
    check.That(data.passTierLength > 0, "a tier takes no points");
}

static Catalog<BattlePassCatalog> passesByMonth("battlepass/BattlePass_", &AssetManager::LoadBattlePassRewardData);

// The month is taken in UTC, so the pass doesn't depend on the device's time zone. The year isn't
// part of the key.
const BattlePassCatalog& BattlePassCatalog::Current() { return passesByMonth.Get(NbGameManager::GetUtcNow().Month()); }
