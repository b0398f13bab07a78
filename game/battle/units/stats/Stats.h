#pragma once

#include "game/battle/units/stats/TargetMode.h"

#include <algorithm>
#include <limits>
#include <span>
#include <string>
#include <vector>

namespace engine {
class Fields;
}

namespace TDCore {

/// Stats, most of which effects and perks can change. Everywhere in combat, a pointer to one of these fields says which
/// stat is meant: `unit.Get(&Stats::attackRange)`.
struct StatValues {
    float hp = 5, sh = 0;
    float shRegen = 0.5f;                         ///< Shield regained per second.
    float shStagger = 3;                          ///< Seconds after a hit in which the shield doesn't regenerate.
    float hpRate = 0, hpRatePerc = 0, shRate = 0; ///< Change per second; `hpRatePerc` as a fraction of full hit points.
    float speed = 3;
    float speedReduceCap = 0; ///< The lowest factor to which an effect with this stat can slow a unit.
    float dodge = 0, dmgReduc = 0;
    float critReduc = 0; ///< If infinite, an attacker's own critical multiplier counts as 0.
    float hit = 1;
    float damageMin = 2, damageMax = 2;
    float damagePercent = 0; ///< Damage as a percentage of the target's hit points.
    float attackRange = 2, aoeRange = 0, aoeDamageRatio = 0;
    float cooldown = 1;
    float critChance = 0, critMultiplier = 0;
    float timeInterval = 0;
    float effectOnHitChance = 1;
    float instantKillChance = 0;
    float bonusTargets = 0, switchBonusTargets = 0; ///< Whole numbers.
    float switchDamageMin = 0, switchDamageMax = 0, switchDamagePercent = 0;
    float trapDuration = 0, trapHitInterval = 0;
    float customStat = 0; ///< Each kind of tower uses this number in its own way.
    float pivotSpeed = 0, delayedTransformTime = 0;
    float buildDuration = 1, sellDuration = 1;

    /// Sets all stats except `hpRatePerc` and `speedReduceCap` to a value that changes nothing: 1 if they will be
    /// multiplied, otherwise 0.
    void Reset(bool isMultiplier);
    static StatValues Neutral(bool isMultiplier) {
        StatValues values;
        values.Reset(isMultiplier);
        return values;
    }
    void Describe(engine::Fields& f);
};
using Stat = float StatValues::*;

/// The stats of one level of a unit, or of an effect, a perk or an ability.
struct Stats : StatValues {
    float absoluteSpeedCap = 0;
    float damageMultiplier = 1, switchDamageMultiplier = 1;
    float cooldownMultiplier = 1;     ///< Divides the cooldown.
    float timeIntervalMultiplier = 0; ///< Divides the interval; 0 means never.
    float initialSkillCast = std::numeric_limits<float>::infinity();
    float expToNextUpgrade = 10;
    std::string iconOverride;

    int armorType = 0, damageType = 0; ///< Row and column of the damage table.
    bool percentOfMaximum = true, percentBossOnly = false;
    bool damagePerLevel = false, ignoreBoss = false, critIsMultiplicative = false;

    // One amount for each match resource.
    std::vector<float> cost, sellValue, rscGain;

    bool useAmmo = false;
    int maxAmmo = 1, refillAmmo = -1;

    bool useBonusTargetMode = false;
    TargetMode bonusTargetMode = TargetMode::NearestToDestination;

    // Every `switchInterval` attacks, a unit can behave differently.
    int switchInterval = -1; ///< If below 1, never.
    bool useSwitchDamage = false, useSwitchEffects = false, useSwitchTargetMode = false, useTrapAbility = false;
    float switchAOERange = 0, switchAOEDamageRatio = 0;
    TargetMode switchTargetMode = TargetMode::NearestToDestination;

    bool hasTimeTriggeredEffect = false, isTimeEffectAOE = false, isTimeEffectSelf = false;
    float timeTriggeredEffectDuration = 0;
    std::vector<int> timeTriggeredEffect;
    std::vector<float> saiyanPhaseCooldowns;

    // Effects, abilities and traps.
    int effectOnHitID = -1;
    bool overrideExistingEffect = false;
    std::vector<int> effectOnHitIDList, supportEffectIDList, switchOnHitIDList;
    std::vector<int> switchAbilityIDList, specialAbilityIDList;
    bool modifyTrapDuration = false;

    float SpeedReduceCap() const { return std::max(speedReduceCap, absoluteSpeedCap); }
    bool IsBasic() const { return effectOnHitIDList.empty(); }

    void Reset(bool isMultiplier);
    /// Like `Reset(false)`, but then sets the stats that a unit needs for fighting to 1.
    void ResetAsBaseStat();
    /// Where a mistake in the content would break a fight, logs a warning and changes the value to 1.
    void VerifyBaseStats(bool checkHP, bool checkCD, bool checkHit);
    /// Makes sure that `cost` and `rscGain` have one amount per resource.
    void VerifyRscList(float fillValue);
    void Describe(engine::Fields& f);
};

/// The stats that are totalled over a unit's active effects, in this order.
extern const std::span<const Stat> statsSummedByEffects;
/// The stats of an effect that perks can change. This list differs slightly from the one above.
extern const std::span<const Stat> statsSummedByPerks;

} // namespace TDCore
