#pragma once

#include "game/battle/perks/LevelPerk.h"

namespace TDCore {

/// Delayed towers can't be turned into another card.
class DelayedTransformBlock : public LevelPerk {
public:
    int transformDelayEffectID = -1; ///< An effect that the towers have from the start.

    void Describe(engine::Fields& f) override;

private:
    void OnTowerBuilt(UnitTower& tower) override;
};

} // namespace TDCore
