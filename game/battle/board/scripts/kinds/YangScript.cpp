#include "game/battle/board/ItemConstants.h"
#include "game/battle/board/TowerManager.h"
#include "game/battle/board/UnitTower.h"
#include "game/battle/units/attack/AttackInfo.h"

namespace TDCore {

/// In harmony, hits once more for each of its stars and each tower of its side that is in balance.
class YangScript : public AbstractTowerScript {
public:
    void ModifyDamage(AttackInfo& attack, Unit&) override {
        if (!tower->effects.IsEffectActive(ItemConstants::HARMONY_YINYANG_EFFECT_ID)) return;
        tower->showUniqueShootObject = true;
        const int inBalance =
            TowerManager::CountTowersWithEffect(tower->IsPlayer, ItemConstants::ALL_YINYANG_EFFECT_IDS);
        attack.damage *= static_cast<float>(inBalance * (tower->level + 1));
    }
};

static const engine::Registered<YangScript> registered;

} // namespace TDCore
