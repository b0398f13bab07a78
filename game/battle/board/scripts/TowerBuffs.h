#pragma once

#include "game/battle/fight/Stepped.h"

namespace TDCore {

/// Maintains the buffs that scripts give with `AbstractTowerScript::Buff`, such as those for neighbours. When a board,
/// a level or a perk has changed, this class removes all such buffs before the towers' next step, and every script then
/// gives those that apply now. So no script has to remember what it gave, and a half-finished merge never counts.
class TowerBuffs : public Stepped {
public:
    static constexpr int giver = -2; ///< The `giver` of these buffs. No unit has this id.

    TowerBuffs() : Stepped(StepOrder::Buffs) {}

    void OnCreate() override;
    void OnStep() override;

private:
    bool boardChanged = false;
    unsigned perks = 0;
    int levels = 0;
};

} // namespace TDCore
