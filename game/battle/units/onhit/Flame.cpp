#include "game/battle/units/attack/AttackInfo.h"
#include "game/battle/units/onhit/OnHitBehaviour.h"
#include "game/battle/units/unit/Unit.h"

#include <algorithm>

namespace TDCore {

/// Does less damage as the ammunition runs out.
class Flame : public OnHitBehaviour {
public:
    float decayedDamageMultiplier = 0; ///< The damage factor when the ammunition has run out.

    void Describe(engine::Fields& f) override {
        OnHitBehaviour::Describe(f);
        f("decayedDamageMultiplier", decayedDamageMultiplier);
    }

    void OnShoot(Unit& source, Unit&, AttackInfo& attack) override {
        const float left = static_cast<float>(source.remainingAmmo) / static_cast<float>(source.Level().maxAmmo);
        const float factor = decayedDamageMultiplier + (1 - decayedDamageMultiplier) * std::clamp(left, 0.0f, 1.0f);
        attack.damage *= factor;
        attack.aoeDamageBase *= factor;
    }
};

static const engine::Registered<Flame> registeredFlame;

} // namespace TDCore
