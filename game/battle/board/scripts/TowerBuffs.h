#pragma once

#include "game/battle/fight/Stepped.h"

namespace TDCore {

/// Keeps up what towers get from their neighbours and from their numbers. Whenever a board, a level or a perk has
/// changed, it takes all such buffs away before the towers' next step, and every script gives anew what holds now.
/// So no script has to remember what it gave, and a merge that is half done is never counted.
class TowerBuffs : public Stepped {
public:
    static constexpr int giver = -2; ///< Of these buffs, where other effects name a unit.

    TowerBuffs() : Stepped(StepOrder::Buffs) {}

    void OnCreate() override;
    void OnStep() override;

private:
    bool boardChanged = false;
    unsigned perks = 0;
    int levels = 0;
};

} // namespace TDCore
