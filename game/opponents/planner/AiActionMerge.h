#pragma once

#include "engine/core/Ref.h"
#include "game/opponents/planner/AiAction.h"
#include "game/opponents/planner/BotView.h"

namespace TDCore {

/// Dropping one of a bot's towers on another. Urgent merges have a much higher value than ordinary ones.
struct AiActionMerge : AiAction {
    AiActionMerge(const BotView& bot, UnitTower& mergeTower, UnitTower& targetTower);

    engine::Ref<UnitTower> mergeTower, targetTower;
    MergeStrategy mergeStrategy; ///< The strategy of the tower that is moved.

    /// Returns a factor for the value of merges. It is smallest while the bonus for an even or odd number of towers
    /// is active, because a merge could end it.
    static float GetEvenOddsOnFieldModifier(const BotView& bot);
};

} // namespace TDCore
