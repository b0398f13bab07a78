#pragma once

#include "game/core/singletons/SceneSingleton.h"

#include <vector>

namespace TDCore {

/// Scales damage and creeps' hit points by level, and knows each side's critical multiplier. Experience levels of units
/// are switched off in this game, so only the first entry of each table scales damage and hit points. In co-op, neither
/// is scaled.
class UnitLevel : public SceneSingleton<UnitLevel> {
public:
    /// Entry i belongs to level i + 1.
    struct Modifiers {
        std::vector<float> damageLevelBuffs, creepHPBuffs;
        void Describe(engine::Fields& f);
    };
    Modifiers mods;

    /// Returns the factor for a side's critical hits.
    static float CritMultiplier(bool isPlayer);

    static float GetFinalDamage(int sourceLevel, float damage, bool ignore);
    static float ModifyCreepHP(float hitPoints, bool ignore);
    /// Returns a creep's armour as a share of its hit points.
    static float GetCreepArmourMultiplier();
    static bool AreTowersBuffed();
    static bool AreCreepsArmored();

    static float GetDamageLevelMod(int index);
    static float GetCreepHPMod(int index);

    static constexpr int towerLevel = 1, creepLevel = 1;

    void OnCreate() override;
};

} // namespace TDCore
