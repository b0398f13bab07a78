#pragma once

#include "game/battle/perks/LevelPerk.h"

namespace TDCore {

/// Ballistas hit harder while there are enough of them.
class BallistaDamageBoost : public LevelPerk {
public:
    int ballistasRequired = 3;
    float damageMultiplier = 1;

    float GetDamageBoost(int ballistas) const { return ballistas >= ballistasRequired ? damageMultiplier : 1; }

    void Describe(engine::Fields& f) override;
};

} // namespace TDCore
