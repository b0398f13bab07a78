#pragma once

#include "game/opponents/planner/AiAction.h"
#include "game/opponents/planner/BotView.h"

namespace TDCore {

/// The next upgrade of one card in a bot's deck.
struct AiActionUpgrade : AiAction {
    AiActionUpgrade(const BotView& bot, int slot);

    int towerIndex;
    UpgradeStrategy strategy;
    float potentialDmg = 0; ///< An estimate of the upgrade's benefit, for comparisons.

    static float GetValue(const BotView& bot, const UnitTower& tower);
    /// Returns a factor for the upgrade's price. It is higher for cards whose strategy makes upgrades less useful.
    float GetCostMultiplier() const;
};

} // namespace TDCore
