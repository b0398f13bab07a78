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
    for (const BattlePassRewardInfo& reward : rewards) tiers.insert(reward.tier);
    return static_cast<int>(tiers.size());
}

const BattlePassCatalog& BattlePassCatalog::Current() {
    static int month = 0;
    static auto& catalog =
        *new Catalog<BattlePassCatalog>(+[] { return AssetManager::LoadBattlePassRewardData(month); });
    if (const int now = NbGameManager::GetUtcNow().Month(); now != month) {
        month = now;
        catalog.Forget();
    }
    return catalog.Get();
}
