/*
 * Registers the skill and lists its chance, which is 0.2 unless set otherwise.
 */
#include "game/battle/perks/skills/markers/ExtraBuildPerk.h"

namespace TDCore {

static const engine::Registered<ExtraBuildPerk> registeredExtraBuildPerk;

void ExtraBuildPerk::Describe(engine::Fields& f) {
    LevelPerk::Describe(f);
    f("triggerChance", triggerChance);
}

} // namespace TDCore
