#pragma once

#include "game/battle/board/scripts/AbstractTowerScript.h"

namespace TDCore {

/// A script that adds to the damage of its tower's attacks.
class DamageBonusScript : public AbstractTowerScript {
public:
    virtual float GetBonusDamage(float baseDamage, Unit& target) = 0;

    void OnEnabled() final;
    void OnDisabled() final;
};

} // namespace TDCore
