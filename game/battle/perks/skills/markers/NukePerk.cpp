/*
 * Registers the skill and lists its chance, 0.3 unless set otherwise.
 */
#include "game/battle/perks/skills/markers/NukePerk.h"

namespace TDCore {

static const engine::Registered<NukePerk> registeredNukePerk;

void NukePerk::Describe(engine::Fields& f) {
    LevelPerk::Describe(f);
    f("triggerChance", triggerChance);
}

} // namespace TDCore
