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
    Effect::EffType effType = Effect::EffType::Multiplier; ///< Whether its values add or multiply.

    // What it changes.
    bool applyToAll = false;
    std::vector<int> towerPIDList, abilityPIDList, effectPIDList, perkPIDList;

    // By how much: its type says which of these counts.
    Effect effect;     ///< Its stats are the change of a tower, an ability or an effect.
    float costMul = 1; ///< What it adds to an ability's price, or multiplies it by.
    float gain = 0;
    std::vector<float> gainList; ///< For each resource.
    int newAbilityPID = -1, replaceAbilityPID = -1;
    std::vector<int> towerUpgradeList;

    // How it is had, besides with a card's levels and upgrades.
    int cost = 0;               ///< In the perks' own resource,
    std::vector<float> costRsc; ///< or in the match's.
    int autoUnlockOnWave = -1;  ///< From 1 on: the player gets it for nothing with that wave.
    int minLevel = 0, minWave = 0, minPerkCount = 0;
    std::vector<int> prereq; ///< Perks that must be bought before.

    bool IsMultiplier() const { return effType != Effect::EffType::Modifier; }
    bool IsAdditiveMultiplier() const { return effType == Effect::EffType::AdditiveMultiplier; }
    /// Whether it changes the tower, ability, effect or perk of this id.
    bool CheckID(int id) const;

    enum class Status { Ready, Purchased, PrereqNoMet, InsufficientPP, InsufficientWave, InsufficientLvl };
    /// Whether the player can buy it now, price aside.
    Status GetStatus() const;
    /// Why he can't. Empty when he can, or has it.
    std::string GetDespUnavailable() const;

    void Describe(engine::Fields& f);
};

} // namespace TDCore
