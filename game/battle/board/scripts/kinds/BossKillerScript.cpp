/*
 * Doubles the damage against bosses while the damage is being worked out, and sets the tower's
 * special shot on or off to suit the same target.
 */
#include "game/battle/board/UnitTower.h"
#include "game/battle/units/attack/AttackInfo.h"

namespace TDCore {

/// Hits bosses twice as hard.
class BossKillerScript : public AbstractTowerScript {
public:
    static constexpr float bossFactor = 2;

    void ModifyDamage(AttackInfo& attack, Unit& target) override {
        tower->showUniqueShootObject = target.isBoss;
        if (target.isBoss) attack.damage *= bossFactor;
    }
};

static const engine::Registered<BossKillerScript> registeredBossKillerScript;

} // namespace TDCore
