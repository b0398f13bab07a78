/*
 * Gives stats neutral starting values, lists which of them effects and perks can change, repairs
 * values that would break a fight, and names the fields for `engine::Fields`. The lists hold
 * member pointers, so one loop can treat different stats alike. A full reset first makes the plain
 * numbers neutral, then empties two resource lists and refills them with the same neutral value.
 * Base stats start from the additive reset and then raise a few values to 1. Nothing derives the
 * lists from the struct, so a new stat has to be considered for each of them and for `Describe`.
 */
#include "game/battle/units/stats/Stats.h"

#include "engine/core/Fields.h"
#include "engine/core/Log.h"
#include "game/battle/perks/RscManager.h"

namespace TDCore {
namespace {

// `hpRatePerc` and `speedReduceCap` are left out, so a reset leaves them as they were: 0 in a
// fresh `StatValues`, even one meant for multiplying, but the old value in a reused one. Another
// stat missing here would keep its default in the same way, such as 5 for `hp`, and distort the
// totals.
constexpr Stat neutralStats[] = {
    &Stats::trapHitInterval,
    &Stats::customStat,
    &Stats::speed,
    &Stats::hpRate,
    &Stats::shRate,
    &Stats::hp,
    &Stats::sh,
    &Stats::shRegen,
    &Stats::shStagger,
    &Stats::attackRange,
    &Stats::aoeRange,
    &Stats::aoeDamageRatio,
    &Stats::cooldown,
    &Stats::dodge,
    &Stats::dmgReduc,
    &Stats::critReduc,
    &Stats::hit,
    &Stats::buildDuration,
    &Stats::sellDuration,
    &Stats::damageMin,
    &Stats::damageMax,
    &Stats::critChance,
    &Stats::critMultiplier,
    &Stats::timeInterval,
    &Stats::effectOnHitChance,
    &Stats::instantKillChance,
    &Stats::trapDuration,
    &Stats::damagePercent,
    &Stats::switchDamageMin,
    &Stats::switchDamageMax,
    &Stats::switchDamagePercent,
    &Stats::delayedTransformTime,
    &Stats::pivotSpeed,
    &Stats::switchBonusTargets,
    &Stats::bonusTargets,
};

// `hpRatePerc` is in this list but not in the one for perks. Stats in neither list, such as
// `buildDuration` and `switchBonusTargets`, have to be handled separately if they are to change.
constexpr Stat summedByEffects[] = {
    &Stats::hp,
    &Stats::sh,
    &Stats::hpRate,
    &Stats::hpRatePerc,
    &Stats::shRate,
    &Stats::speed,
    &Stats::damageMin,
    &Stats::damageMax,
    &Stats::attackRange,
    &Stats::aoeRange,
    &Stats::aoeDamageRatio,
    &Stats::cooldown,
    &Stats::hit,
    &Stats::dodge,
    &Stats::critChance,
    &Stats::critMultiplier,
    &Stats::timeInterval,
    &Stats::pivotSpeed,
    &Stats::dmgReduc,
    &Stats::critReduc,
    &Stats::effectOnHitChance,
    &Stats::instantKillChance,
    &Stats::bonusTargets,
    &Stats::customStat,
    &Stats::trapDuration,
    &Stats::delayedTransformTime,
};

// Beyond the stats shared with the list above, this one has `shRegen`, `shStagger`,
// `speedReduceCap`, `damagePercent`, `trapHitInterval` and the three for switch damage. The two
// lists can't stand in for each other.
constexpr Stat summedByPerks[] = {
    &Stats::hp,
    &Stats::sh,
    &Stats::shRegen,
    &Stats::shStagger,
    &Stats::hpRate,
    &Stats::shRate,
    &Stats::speed,
    &Stats::speedReduceCap,
    &Stats::damageMin,
    &Stats::damageMax,
    &Stats::damagePercent,
    &Stats::attackRange,
    &Stats::aoeRange,
    &Stats::aoeDamageRatio,
    &Stats::cooldown,
    &Stats::hit,
    &Stats::dodge,
    &Stats::dmgReduc,
    &Stats::critReduc,
    &Stats::critChance,
    &Stats::critMultiplier,
    &Stats::timeInterval,
    &Stats::effectOnHitChance,
    &Stats::instantKillChance,
    &Stats::customStat,
    &Stats::switchDamageMin,
    &Stats::switchDamageMax,
    &Stats::switchDamagePercent,
    &Stats::trapDuration,
    &Stats::trapHitInterval,
    &Stats::pivotSpeed,
    &Stats::delayedTransformTime,
    &Stats::bonusTargets,
};

} // namespace

// Both views point into arrays that live as long as the program, so copies of them stay valid too.
// Their length comes from the arrays, so there is no count to update.
const std::span<const Stat> statsSummedByEffects = summedByEffects;
const std::span<const Stat> statsSummedByPerks = summedByPerks;

// Adding 0 or multiplying by 1 changes nothing: 3 + 0 and 3 * 1 are both 3. A factor left at 0
// would wipe out the stat instead.
void StatValues::Reset(bool isMultiplier) {
    for (const Stat stat : neutralStats) this->*stat = isMultiplier ? 1.0f : 0.0f;
}

// Of the fields that `Stats` adds to `StatValues`, only `cost` and `rscGain` are reset. The
// others, such as `sellValue`, the flags and the ID lists, keep their values.
void Stats::Reset(bool isMultiplier) {
    StatValues::Reset(isMultiplier);
    // Emptied first so that amounts from earlier use can't survive: the next call then fills in
    // the neutral value for each resource.
    cost.clear();
    rscGain.clear();
    VerifyRscList(isMultiplier ? 1.0f : 0.0f);
}

void Stats::ResetAsBaseStat() {
    Reset(false);
    // Has to come after the reset, which sets these to 0 as well. The other stats that it clears,
    // such as `sh` and `critChance`, stay at 0.
    hp = speed = damageMin = damageMax = attackRange = hit = cooldown = 1;
}

void Stats::VerifyBaseStats(bool checkHP, bool checkCD, bool checkHit) {
    const auto verify = [](float& value, const char* warning) {
        // Written as `value > 0` so that NaN fails the test too. For example, -0.5, 0 and NaN all
        // become 1, while 0.01 stays.
        if (value > 0) return;
        engine::Log::Warning("{}", warning);
        value = 1;
    };
    if (checkHP) verify(hp, "Unit hp is set as 0. Adjust it to 1 instead");
    if (checkCD) verify(cooldown, "Unit cooldown is set to equal or less than 0. Adjust it to 1 instead");
    if (checkHit) verify(hit, "Unit/Item hit chance is set to equal or less than 0. Adjust it to 1 instead");
    // Runs whatever the flags say. The fill value is 0 because base stats hold amounts, not
    // factors.
    VerifyRscList(0);
}

// The fill value must suit the use of the stats: with 0 a missing amount adds nothing, with 1 a
// missing factor leaves the amount unchanged.
void Stats::VerifyRscList(float fillValue) {
    RscManager::MatchRscList(cost, fillValue);
    RscManager::MatchRscList(rscGain, fillValue);
}

// The strings are independent of the member names, so renaming a member doesn't change the name
// given to `Fields`.
void StatValues::Describe(engine::Fields& f) {
    f("hp", hp)("sh", sh)("shRegen", shRegen)("shStagger", shStagger);
    f("hpRate", hpRate)("hpRatePerc", hpRatePerc)("shRate", shRate);
    f("speed", speed)("speedReduceCap", speedReduceCap);
    f("dodge", dodge)("dmgReduc", dmgReduc)("critReduc", critReduc)("hit", hit);
    f("damageMin", damageMin)("damageMax", damageMax)("damagePercent", damagePercent);
    f("attackRange", attackRange)("aoeRange", aoeRange)("aoeDamageRatio", aoeDamageRatio);
    f("cooldown", cooldown)("critChance", critChance)("critMultiplier", critMultiplier);
    f("timeInterval", timeInterval)("effectOnHitChance", effectOnHitChance)("instantKillChance", instantKillChance);
    f("bonusTargets", bonusTargets)("switchBonusTargets", switchBonusTargets);
    f("switchDamageMin", switchDamageMin)("switchDamageMax", switchDamageMax);
    f("switchDamagePercent", switchDamagePercent);
    f("trapDuration", trapDuration)("trapHitInterval", trapHitInterval);
    f("customStat", customStat)("pivotSpeed", pivotSpeed)("delayedTransformTime", delayedTransformTime);
    f("buildDuration", buildDuration)("sellDuration", sellDuration);
}

void Stats::Describe(engine::Fields& f) {
    StatValues::Describe(f);
    f("absoluteSpeedCap", absoluteSpeedCap);
    f("damageMultiplier", damageMultiplier)("switchDamageMultiplier", switchDamageMultiplier);
    f("cooldownMultiplier", cooldownMultiplier)("timeIntervalMultiplier", timeIntervalMultiplier);
    f("initialSkillCast", initialSkillCast)("expToNextUpgrade", expToNextUpgrade)("iconOverride", iconOverride);
    f("armorType", armorType)("damageType", damageType);
    f("percentOfMaximum", percentOfMaximum)("percentBossOnly", percentBossOnly)("damagePerLevel", damagePerLevel);
    f("ignoreBoss", ignoreBoss)("critIsMultiplicative", critIsMultiplicative);
    f("cost", cost)("sellValue", sellValue)("rscGain", rscGain);
    f("useAmmo", useAmmo)("maxAmmo", maxAmmo)("refillAmmo", refillAmmo);
    f("useBonusTargetMode", useBonusTargetMode)("bonusTargetMode", bonusTargetMode);
    f("switchInterval", switchInterval)("useSwitchDamage", useSwitchDamage)("useSwitchEffects", useSwitchEffects);
    f("useSwitchTargetMode", useSwitchTargetMode)("useTrapAbility", useTrapAbility);
    f("switchAOERange", switchAOERange)("switchAOEDamageRatio", switchAOEDamageRatio);
    f("switchTargetMode", switchTargetMode);
    f("hasTimeTriggeredEffect", hasTimeTriggeredEffect)("isTimeEffectAOE", isTimeEffectAOE);
    f("isTimeEffectSelf", isTimeEffectSelf)("timeTriggeredEffectDuration", timeTriggeredEffectDuration);
    f("timeTriggeredEffect", timeTriggeredEffect)("saiyanPhaseCooldowns", saiyanPhaseCooldowns);
    f("effectOnHitID", effectOnHitID)("overrideExistingEffect", overrideExistingEffect);
    f("effectOnHitIDList", effectOnHitIDList)("supportEffectIDList", supportEffectIDList);
    f("switchOnHitIDList", switchOnHitIDList)("switchAbilityIDList", switchAbilityIDList);
    f("specialAbilityIDList", specialAbilityIDList)("modifyTrapDuration", modifyTrapDuration);
}

} // namespace TDCore
