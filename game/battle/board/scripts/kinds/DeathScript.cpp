#include "game/battle/board/UnitTower.h"
#include "game/battle/units/attack/AttackInfo.h"

namespace TDCore {

/// The shot that kills at one blow is another one than the usual.
class DeathScript : public AbstractTowerScript {
public:
    void OnAttackMade(const AttackInfo& attack) override { tower->showUniqueShootObject = attack.instantKill; }
};

static const engine::Registered<DeathScript> registeredDeathScript;

} // namespace TDCore
