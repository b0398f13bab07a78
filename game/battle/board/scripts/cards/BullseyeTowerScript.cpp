#include "game/battle/board/UnitTower.h"
#include "game/battle/board/scripts/DamageBonusScript.h"
#include "game/battle/units/attack/UnitLevel.h"

namespace TDCore {

/// Hits twice as hard, plus a bonus that grows with its side's critical damage.
class BullseyeTowerScript : public DamageBonusScript {
public:
    static constexpr float damagePerFactor = 100;

    float GetBonusDamage(float baseDamage, Unit&) override {
        const float own = tower->showCritShootObject ? 1 : CustomStat(); // `baseDamage` already has the critical factor
        return baseDamage + damagePerFactor * own * UnitLevel::CritMultiplier(tower->IsPlayer);
    }
};

static const engine::Registered<BullseyeTowerScript> registeredBullseyeTowerScript;

} // namespace TDCore
