#include "game/pass/catalog/BattlePassCatalog.h"

#include "engine/assets/Assets.h"
#include "game/core/bundles/Catalog.h"
#include "game/core/time/Seasons.h"
#include "game/goods/RewardKind.h"
#include "game/progression/arenas/catalog/ArenaCatalog.h"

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

void BattlePassCatalog::Check(CatalogCheck& check) const {
    check.That(!rewards.empty(), "there are no rewards");
    check.That(data.passTierLength > 0, "a tier takes no points");
}

static Catalog<BattlePassCatalog> passesByMonth("battlepass/BattlePass_", &AssetManager::LoadBattlePassRewardData);

const BattlePassCatalog& BattlePassCatalog::OfSeason(int season) {
    const int month = Seasons::MonthOf(season);
    return passesByMonth.Get(passesByMonth.Exists(month) ? month : Seasons::MonthOf(Seasons::Current()));
}

void BattlePassCatalog::Audit(CatalogCheck& check) const {
    check.That(data.unlockTierPrice > 0, "unlockTierPrice is {}: a tier costs at least 1 gem", data.unlockTierPrice);
    for (int month = 1; month <= 12; ++month) {
        check.That(passesByMonth.Exists(month) && passesByMonth.Get(month).data.passTierLength == data.passTierLength,
                   "month {} has no pass, or tiers of another length", month);
        check.That(engine::Assets::Has(fmt::format("resources/Banners/Pass/BattlePassBanner_{}.svg", month)),
                   "month {} has no banner", month);
    }
    std::set<std::pair<int, int>> ids;
    int tier = 0;
    for (BattlePassRewardInfo reward : rewards) {
        check.That(reward.tier == tier || reward.tier == tier + 1, "tier {} follows tier {}", reward.tier, tier);
        tier = reward.tier;
        check.That(ids.emplace(reward.premium, reward.uniqueID).second, "id {} stands twice on a track",
                   reward.uniqueID);
        for (reward.rewardArena = 0; reward.rewardArena < std::ssize(ArenaCatalog::Current().arena);
             ++reward.rewardArena)
            if (!check.That(RewardKind::CanGive(reward), "a reward of tier {} can't be given in arena {}", tier,
                            reward.rewardArena))
                break;
    }
}
