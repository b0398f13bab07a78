/*
 * Registers the skill and puts a lasting effect on each of the card's towers when it is built.
 */
#include "game/battle/perks/skills/markers/DelayedTransformBlock.h"

#include "game/battle/board/UnitTower.h"
#include "game/battle/units/databases/Effect_DB.h"

namespace TDCore {

static const engine::Registered<DelayedTransformBlock> registeredDelayedTransformBlock;

void DelayedTransformBlock::Describe(engine::Fields& f) {
    LevelPerk::Describe(f);
    f("transformDelayEffectID", transformDelayEffectID);
}

void DelayedTransformBlock::OnTowerBuilt(UnitTower& tower) {
    if (!IsOfCard(tower)) return;
    // The infinite duration keeps the effect from running out with time, so it needn't be applied
    // again during the tower's life.
    tower.effects.ApplyEffect(Effect_DB::GetPrefab(transformDelayEffectID),
                              {.duration = std::numeric_limits<float>::infinity()});
    ShowSign(tower);
}

} // namespace TDCore
