#include "game/battle/board/UnitTower.h"
#include "game/battle/perks/RscManager.h"
#include "game/battle/units/attack/AttackInfo.h"

namespace TDCore {

/// Hits harder for every hammer that its side has saved.
class EnergyScript : public AbstractTowerScript {
public:
    void ModifyDamage(AttackInfo& attack, Unit&) override {
        if (attack.deferred) return;
        tower->showUniqueShootObject = true;
        attack.damage += tower->Get(&Stats::customStat) * static_cast<float>(RscManager::GetRscAmount(tower->IsPlayer));
    }
};

static const engine::Registered<EnergyScript> registeredEnergyScript;

} // namespace TDCore
