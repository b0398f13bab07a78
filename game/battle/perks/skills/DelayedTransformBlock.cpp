/*
 * Registers DelayedTransformBlock and lists the effect id among its fields, after those of
 * LevelPerk.
 */
#include "game/battle/perks/skills/DelayedTransformBlock.h"

namespace TDCore {

static const engine::Registered<DelayedTransformBlock> registered;

void DelayedTransformBlock::Describe(engine::Fields& f) {
    LevelPerk::Describe(f);
    f("transformDelayEffectID", transformDelayEffectID);
}

} // namespace TDCore
