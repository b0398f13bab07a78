#include "game/battle/board/TowerManager.h"
#include "game/battle/board/UnitTower.h"
#include "game/battle/units/attack/AttackInfo.h"

namespace TDCore {

/// Hits harder after every merge of its side's combo towers. Each merge adds more damage than the one before.
class ComboScript : public AbstractTowerScript {
public:
    void ModifyDamage(AttackInfo& attack, Unit&) override {
        if (attack.deferred) return;
        const auto merges = static_cast<float>(TowerManager::GetComboTowerMergeCount(tower->IsPlayer));
        tower->showUniqueShootObject = true;
        attack.damage += (merges + 1) * merges * 0.5f * tower->Get(&Stats::customStat);
    }
};

static const engine::Registered<ComboScript> registeredComboScript;

} // namespace TDCore
