#pragma once

#include "game/battle/perks/LevelPerk.h"

namespace TDCore {

/// Status effects can't turn delayed towers into other cards.
class DelayedTransformBlock : public LevelPerk {
public:
    int transformDelayEffectID = -1; ///< An effect that the towers have from the start.

    void Describe(engine::Fields& f) override;

private:
    void OnTowerBuilt(UnitTower& tower) override;
};

} // namespace TDCore
