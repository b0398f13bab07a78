/*
 * Passes three colours on to the particle systems of a merge effect.
 */
#include "game/battle/looks/effects/MergeEffectA_Colorize.h"

#include "engine/world/ParticleSystem.h"

namespace TDCore {

static const engine::Registered<MergeEffectA_Colorize> registeredMergeEffectAColorize;

// All three references must be set before this call. It is meant for a freshly spawned effect,
// whose colours depend on the cards.
void MergeEffectA_Colorize::SetColors(const engine::Color& colorA, const engine::Color& colorB,
                                      const engine::Color& resultColor) const {
    SpiralA->SetStartColor(colorA);
    SpiralB->SetStartColor(colorB);
    ResultCircle->SetStartColor(resultColor);
}

void MergeEffectA_Colorize::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("SpiralA", SpiralA)("SpiralB", SpiralB)("ResultCircle", ResultCircle);
}

} // namespace TDCore
