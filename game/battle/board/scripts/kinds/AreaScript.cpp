/*
 * Once the cooldown is over, collects the creeps in range, cuts that list to the number to hit and
 * attacks those left in a single step.
 */
#include "game/battle/board/UnitTower.h"
#include "game/battle/board/scripts/signs/MiscEffect.h"
#include "game/battle/units/ActiveUnits.h"
#include "game/battle/units/attack/AttackInfo.h"
#include "game/battle/units/stats/Rounding.h"
#include "game/battle/units/unit/UnitList.h"

namespace TDCore {

/// Hits all creeps in range at once, or only a part of them: those that spawned first.
class AreaScript : public AbstractTowerScript {
public:
    void OnStep() override {
        if (!IsWorking() || tower->cooldown > 0) return;
        UnitList targets;
        ActiveUnits::GetUnitsWithinRange(*targets, *tower);
        // The cooldown isn't restarted here, so the search runs again in the next step and a creep
        // that arrives is hit without a further wait.
        if (targets.empty()) return;
        FireMiscEffect(*tower);
        tower->cooldown = tower->GetCooldown();
        targets->resize(CountHit(static_cast<int>(targets.size())));
        for (Unit* target : targets) target->ApplyAttack(*AttackInfo::FromUnit(*tower, *target, true));
    }

private:
    // A fixed number takes precedence over the fraction. With a fraction of 0.5, five creeps give
    // 2.5, which rounds to 2. A single creep gives 0.5, which rounds to 0 and is raised to 1.
    int CountHit(int inReach) const {
        if (tower->AOEspecifiedNumber > 0) return std::min(tower->AOEspecifiedNumber, inReach);
        if (tower->AOEfraction >= 1) return inReach;
        return std::max(1, Rounding::HalfToEvenInt(tower->AOEfraction * static_cast<float>(inReach)));
    }
};

static const engine::Registered<AreaScript> registeredAreaScript;

} // namespace TDCore
