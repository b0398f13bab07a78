#pragma once

#include "game/battle/units/effects/Effect.h"

namespace TDCore {

/// A perk that can be bought in a match, or comes with a card's level.
class Perk : public TDItem {
public:
    enum class PerkType {
        NewTower,
        NewAbility,
        ModifyTower,
        ModifyAbility,
        ModifyEffect,
        ModifyPerkCost,
        GainLife,
        LifeCap,
        LifeRegen,
        LifeGainWaveCleared,
        GainRsc,
        RscRegen,
        RscGain,
        RscGainCreepDestroyed,
        RscGainWaveCleared,
        RscGainResourceTower,
        AbilityRscCap,
        AbilityRscRegen,
        AbilityRscGainWaveCleared,
        UnlockTowerUpgrade,
    };
    PerkType type = PerkType::NewTower;
    Effect::EffType effType = Effect::EffType::Multiplier;
    bool applyToAll = false;
    std::vector<int> towerPIDList, abilityPIDList, effectPIDList; ///< What it changes.
    Effect effect;                                                ///< Its stats are the change.

    void Describe(engine::Fields& f);
};

} // namespace TDCore
