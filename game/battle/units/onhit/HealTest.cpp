#include "game/battle/units/onhit/OnHitBehaviour.h"
#include "game/battle/units/unit/Unit.h"

namespace TDCore {

/// For trying things out: whoever is hit won't die soon.
class HealTest : public OnHitBehaviour {
public:
    void OnHit(Unit&, Unit& target, AttackInfo&) override { target.hp += 10000; }
};

static const engine::Registered<HealTest> registeredHealTest;

} // namespace TDCore
