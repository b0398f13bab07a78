#pragma once

#include "game/battle/units/effects/Effect.h"

namespace TDCore {

/// A perk that can be bought in a match or comes with a card's level.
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
    Effect::EffType effType = Effect::EffType::Multiplier; ///< Whether its values add or multiply.

    // What the perk changes.
    bool applyToAll = false;
    std::vector<int> towerPIDList, abilityPIDList, effectPIDList, perkPIDList;

    // The amounts of the change. The perk's type determines which of these fields count.
    Effect effect;     ///< Its values are the changes to a tower, an ability or an effect.
    float costMul = 1; ///< Added to an ability's price, or multiplied with it.
    float gain = 0;
    std::vector<float> gainList; ///< One amount for each resource.
    int newAbilityPID = -1, replaceAbilityPID = -1;
    std::vector<int> towerUpgradeList;

    // How players get the perk, apart from a card's levels and upgrades.
    int cost = 0;               ///< Price in the perks' own resource.
    std::vector<float> costRsc; ///< Price in the match's resources.
    int autoUnlockOnWave = -1;  ///< If 1 or more, the player gets the perk for free when this wave is cleared.
    int minLevel = 0, minWave = 0, minPerkCount = 0;
    std::vector<int> prereq; ///< Perks that must be bought first.

    bool IsMultiplier() const { return effType != Effect::EffType::Modifier; }
    bool IsAdditiveMultiplier() const { return effType == Effect::EffType::AdditiveMultiplier; }
    /// Returns whether the perk changes the tower, ability, effect or perk with this id.
    bool CheckID(int id) const;

    enum class Status { Ready, Purchased, PrereqNoMet, InsufficientPP, InsufficientWave, InsufficientLvl };
    /// Returns whether the player can buy the perk now, or why not. Ignores its price.
    Status GetStatus() const;
    /// Returns why the player can't buy the perk, or an empty string if they can or already have it.
    std::string GetDespUnavailable() const;

    void Describe(engine::Fields& f);
};

} // namespace TDCore
