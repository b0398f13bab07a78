#include "game/battle/looks/effects/TintedEffect.h"
#include "game/core/NbGameManager.h"

namespace TDCore {

/// Shows a creep's death in one of two variants, which the settings choose.
class CreepDeathEffect : public TintedEffect {
public:
    engine::Ref<engine::SceneObject> DeathEffectA, DeathEffectB; ///< For the setting's values 0 and 1.

    void OnEnable() override {
        const int variant = NbGameManager::Available() ? NbGameManager::settings.creepDeathAB : 0;
        if (variant != 0 && variant != 1) return;
        (variant == 0 ? DeathEffectB : DeathEffectA)->SetActive(false);
        (variant == 0 ? DeathEffectA : DeathEffectB)->SetActive(true);
    }
    void Describe(engine::Fields& f) override {
        TintedEffect::Describe(f);
        f("DeathEffectA", DeathEffectA)("DeathEffectB", DeathEffectB);
    }
};

static const engine::Registered<CreepDeathEffect> registeredCreepDeathEffect;

} // namespace TDCore
