/*
 * Registers the skill and lists its two fields. The multiplier is 1 by default, which means no
 * boost.
 */
#include "game/battle/perks/skills/markers/BallistaDamageBoost.h"

namespace TDCore {

static const engine::Registered<BallistaDamageBoost> registeredBallistaDamageBoost;

void BallistaDamageBoost::Describe(engine::Fields& f) {
    LevelPerk::Describe(f);
    f("ballistasRequired", ballistasRequired)("damageMultiplier", damageMultiplier);
}

} // namespace TDCore
