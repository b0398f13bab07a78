#include "game/battle/units/onhit/OnHitBehaviour.h"
#include "game/battle/units/unit/Unit.h"

namespace TDCore {

/// For testing: every hit gives the target 10,000 hit points.
class HealTest : public OnHitBehaviour {
public:
    void OnHit(Unit&, Unit& target, AttackInfo&) override { target.hp += 10000; }
};

static const engine::Registered<HealTest> registeredHealTest;

} // namespace TDCore
