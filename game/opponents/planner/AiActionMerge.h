#pragma once

#include "engine/core/Ref.h"
#include "game/opponents/planner/AiAction.h"
#include "game/opponents/planner/BotView.h"

namespace TDCore {

/// One of a bot's towers dropped on another. Plain merges are worth less than 1 or so, those that it should hurry to
/// make thousands.
struct AiActionMerge : AiAction {
    AiActionMerge(const BotView& bot, UnitTower& mergeTower, UnitTower& targetTower);

    engine::Ref<UnitTower> mergeTower, targetTower;
    MergeStrategy mergeStrategy; ///< Of the one that is moved.

    /// A merge takes one tower off the board: small while that would end the bonus of even or odd towers.
    static float GetEvenOddsOnFieldModifier(const BotView& bot);
};

} // namespace TDCore
