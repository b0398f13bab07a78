/*
 * Puts a price and a value on the next upgrade of one deck card, so that it can be compared with
 * other upgrades.
 */
#include "game/opponents/planner/AiActionUpgrade.h"

#include "game/battle/board/UnitTower.h"
#include "game/battle/perks/TowerUpgrades.h"

namespace TDCore {

AiActionUpgrade::AiActionUpgrade(const BotView& bot, int slot)
    : towerIndex(slot), strategy(Strategies::Of(bot.Deck()[slot]->PlayerInfoStaticId).upgrade) {
    // A card without a next price gets cost 0, so check `PriceOf` before dividing by the cost.
    cost = static_cast<float>(TowerUpgrades::PriceOf(bot.isPlayer, slot).value_or(0));
    value = GetValue(bot, *bot.Deck()[slot]);
}

float AiActionUpgrade::GetValue(const BotView& bot, const UnitTower& tower) {
    if (Strategies::Of(tower.PlayerInfoStaticId).upgrade == UpgradeStrategy::NeverUpgrade) return 0;
    int stars = 0;
    for (const UnitTower* each : bot.Towers())
        if (each->prefabID == tower.prefabID) stars += each->level + 1;

    // The power term changes sign with each star and fades out. With a goal weight of 0, 0 stars
    // give 4.6, 1 star about 5.9 and 2 stars about 12.1.
    float value = (1 - bot.upgradeGoalWeight) * (static_cast<float>(std::pow(-1.5, -stars)) + 3.6f) * (stars + 1);
    if (!bot.wasPlayingFromCassette)
        value += bot.upgradeGoalWeight * (bot.Goal(tower) - bot.GetAverageLayoutGoalCount());
    return value * (bot.NextBossIs("queen") ? 1.3f : bot.NextBossIs("mage") ? 0.8f : 1);
}

float AiActionUpgrade::GetCostMultiplier() const {
    switch (strategy) {
    case UpgradeStrategy::MaximizeSplashDamage:
    case UpgradeStrategy::MaximizeDamage: return 1;
    case UpgradeStrategy::UpgradeWhenOptimal: return 1.9f;
    case UpgradeStrategy::Ammo: return 3;
    case UpgradeStrategy::NeverUpgrade: return 5;
    default: return 1.5f;
    }
}

} // namespace TDCore
