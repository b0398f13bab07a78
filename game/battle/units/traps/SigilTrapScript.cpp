#include "game/battle/perks/AbilityManager.h"
#include "game/battle/units/traps/TrapObject.h"
#include "game/battle/units/unit/Unit.h"

#include <algorithm>

namespace TDCore {

/// Marks whoever steps in for as long as the sigil itself still lasts.
class SigilTrapScript : public TrapObject {
protected:
    void HitUnit(Unit& unit) override {
        if (destroyTrap) return;
        if (TriggerHit(unit)) ++unitsHit;
        if (maxHits > 0 && unitsHit >= maxHits) destroyTrap = true;
    }

    void ActivateAbility(Ability& ability, Unit& unit) override {
        const float remaining = duration > 0 ? std::max(duration - currentLifetime, 0.0f) : 0;
        AbilityManager::instance->ActivateAbility(ability, Transform().Position(), AttackSource(),
                                                  overrideAOE ? &unit : nullptr, unit.IsPlayer, remaining);
    }
};

static const engine::Registered<SigilTrapScript> registered;

} // namespace TDCore
