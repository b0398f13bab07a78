/*
 * Recolours an effect through the particle systems listed in its component. Systems that aren't
 * listed keep their own colour, and so does an effect without the component.
 */
#include "game/battle/looks/effects/TintedEffect.h"

#include "engine/world/ParticleSystem.h"

namespace TDCore {

static const engine::Registered<TintedEffect> registeredTintedEffect;

void TintedEffect::Tint(const engine::SceneObject* effect, const engine::Color& colour) {
    if (const auto* tinted = effect != nullptr ? effect->GetComponent<TintedEffect>() : nullptr)
        for (const auto& system : tinted->systems) system->SetStartColor(colour);
}

void TintedEffect::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("systems", systems);
}

} // namespace TDCore
