#pragma once

#include "game/opponents/planner/AiAction.h"
#include "game/opponents/planner/BotView.h"

namespace TDCore {

/// The next upgrade of one card of a bot's deck.
struct AiActionUpgrade : AiAction {
    AiActionUpgrade(const BotView& bot, int slot);

    int towerIndex;
    UpgradeStrategy strategy;
    float potentialDmg = 0; ///< What the planner expects of it.

    static float GetValue(const BotView& bot, const UnitTower& tower);
    /// How much dearer than its price it seems.
    float GetCostMultiplier() const;
};

} // namespace TDCore
