/*
 * Registers the skill and lists its activation count, which is 15 unless set otherwise.
 */
#include "game/battle/perks/skills/markers/CometDecreasePerk.h"

namespace TDCore {

static const engine::Registered<CometDecreasePerk> registeredCometDecreasePerk;

void CometDecreasePerk::Describe(engine::Fields& f) {
    LevelPerk::Describe(f);
    f("newActivation", newActivation);
}

} // namespace TDCore
