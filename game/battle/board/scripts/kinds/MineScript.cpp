/*
 * Looks for creeps within a small radius whenever the cooldown is over, and attacks only the first
 * one found.
 */
#include "game/battle/board/TowerManager.h"
#include "game/battle/board/UnitTower.h"
#include "game/battle/board/scripts/signs/MiscEffect.h"
#include "game/battle/units/ActiveUnits.h"
#include "game/battle/units/attack/AttackInfo.h"
#include "game/battle/units/unit/UnitList.h"

namespace TDCore {

/// Hits a creep that walks over it.
class MineScript : public AbstractTowerScript {
public:
    static constexpr float reach = 0.25f * TowerManager::gridSize;
    static constexpr float secondsBetweenChecks = 0.1f;

    void OnStep() override {
        if (!IsWorking() || tower->cooldown > 0) return;
        UnitList targets;
        ActiveUnits::GetUnitsWithinRange(*targets, *tower, reach, tower->targetGroup);
        // An empty search costs only a short pause, which spares a search in every step. The full
        // cooldown starts only with a hit.
        tower->cooldown = targets.empty() ? secondsBetweenChecks : tower->GetCooldown();
        if (targets.empty()) return;
        FireMiscEffect(*tower);
        targets[0]->ApplyAttack(*AttackInfo::FromUnit(*tower, *targets[0], true));
        // Comes last, since the effect and the attack above still need the tower.
        if (tower->destroyOnTrigger) tower->Destroyed(true);
    }
};

static const engine::Registered<MineScript> registeredMineScript;

} // namespace TDCore
