#include "game/battle/board/UnitTower.h"
#include "game/battle/units/attack/AttackInfo.h"

namespace TDCore {

/// Fires its special shot when the roll for an instant kill succeeds.
class DeathScript : public AbstractTowerScript {
public:
    void OnAttackMade(const AttackInfo& attack) override { tower->showUniqueShootObject = attack.instantKill; }
};

static const engine::Registered<DeathScript> registeredDeathScript;

} // namespace TDCore
