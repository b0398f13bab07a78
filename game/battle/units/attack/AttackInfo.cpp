/*
 * Turns the stats of an attacker or an ability into the numbers of one attack record, which `Hit`
 * then applies to a unit. A direct attack is computed in one go, while a deferred one copies the
 * stats at launch and gets its damage in `SetTargetUnit`. On both paths the side and the stats
 * must be filled in before the critical multiplier, and the critical roll must come before
 * `RollDamage`, because each step reads fields that the earlier ones set. Scripts may then change
 * the damage, and the adjustment for experience comes last.
 */
#include "game/battle/units/attack/AttackInfo.h"

#include "game/battle/board/ItemConstants.h"
#include "game/battle/board/UnitTower.h"
#include "game/battle/perks/Ability.h"
#include "game/battle/units/attack/UnitLevel.h"
#include "game/battle/units/databases/DamageTable.h"
#include "game/battle/units/databases/Effect_DB.h"
#include "game/battle/units/stats/Rounding.h"
#include "game/opponents/CassetteController.h"

#include <algorithm>

namespace TDCore {
namespace {

// Callers must draw from the generator that this returns for the attacking side and the kind of
// target. Drawing from another one would shift the sequence of numbers, and a repeated fight would
// differ.
engine::Random& Chance(bool isPlayer, const Unit& target) {
    return CassetteController::GetRandom(isPlayer, target.isBoss);
}

float Fraction(engine::Random& random) { return static_cast<float>(random.NextDouble()); }

/// Returns whether something with this chance happens. Draws no random number if the result is certain.
bool Roll(engine::Random& random, float chance) { return chance >= 1 || (chance > 0 && Fraction(random) < chance); }

float TableFactor(const Unit& target, int damageType) {
    return DamageTable::GetModifier(target.Level().armorType, damageType);
}

// The arguments are passed on as references, so a hook can change the attack itself. Attackers
// without a tower are skipped.
template <class Hook, class... Args> void TellScripts(Unit& source, Hook hook, Args&... args) {
    if (const UnitTower* tower = source.GetTower()) tower->scripts.Call(hook, args...);
}

} // namespace

void AttackInfo::Clear() {
    constexpr std::size_t usualEffects = 4;
    // The list is moved out before the reset, because assigning an empty record would also replace
    // the list and lose its memory.
    EffectList list = std::move(effectList);
    list.clear();
    list.reserve(usualEffects); // so that the record's next attack with effects doesn't allocate
    *this = {};
    effectList = std::move(list);
}

// ---------------------------------------------------------------- an attack on a unit

AttackPtr AttackInfo::FromUnit(Unit& source, Unit& target, bool useArea, const Given& given) {
    AttackPtr made = AttackPtr::New();
    AttackInfo& attack = *made;
    attack.tgtUnit = &target;
    attack.TakeSide(&source, source.IsPlayer);
    attack.TakeStats(source, useArea);
    attack.CombineCritMultiplier(&source, target, source.Get(&Stats::critMultiplier));

    engine::Random& random = Chance(source.IsPlayer, target);
    // One number decides several things. With 30 the fraction is 0.3: damage from 10 to 20 starts
    // at 13, and effects, instant kill and hit succeed if their chances are above 0.3. A low
    // number therefore means low damage but a likelier hit.
    attack.mpRandomSeed = given.attackNumber >= 0 ? given.attackNumber : random.Range(0, 100);
    float critNumber = given.critNumber >= 0 ? given.critNumber : Fraction(random);
    const float fraction = static_cast<float>(attack.mpRandomSeed) / 100;
    if (fraction < source.Get(&Stats::effectOnHitChance))
        attack.effectList = given.effects != nullptr ? *given.effects : source.GetEffectOnHit();

    const Stats& level = source.Level();
    // Percentage damage is used only while the target's flag is not set, and the flag is set when
    // the record is made, not when the shot lands. Later attacks then take the other branch. This
    // branch skips the critical roll, the damage table and the damage reduction.
    if (attack.damagePercent > 0 && (target.isBoss || !level.percentBossOnly) && !target.percentHitApplied) {
        attack.TakePercentDamage(target, level.percentOfMaximum);
        target.percentHitApplied = true;
    } else {
        // A given 0 passes the check above but counts as undecided, so it is replaced here. Left
        // at 0, it would be below every positive critical chance.
        if (!(critNumber > 0)) critNumber = Fraction(random);
        attack.critical = critNumber < attack.critChance && attack.critMultiplier > 1;
        attack.damage = attack.damageMultiplier * attack.RollDamage(fraction);
        attack.damage *= TableFactor(target, level.damageType);
        source.showCritShootObject = attack.critical;
        attack.damage *= 1 - target.GetDmgReduction();
    }

    TellScripts(source, &AbstractTowerScript::ModifyDamage, attack, target);
    attack.damage += source.GetDamageBonus(attack.damage, target);
    if (level.ignoreBoss && target.isBoss) attack.damage = 0;
    // Stored before the instant kill below, so that killing a target with 5000 hit points doesn't
    // splash a share of 5000 onto its neighbours.
    attack.aoeDamageBase = attack.damage;

    attack.instantKill = fraction < attack.instantKillChance;
    if (attack.instantKill && !target.isBoss && !target.isLargeCreep) {
        attack.damage = target.hp;
        if (auto death = Effect_DB::GetPrefab(ItemConstants::INSTANT_DEATH_EFFECT_PREFAB_ID))
            attack.effectList.push_back(std::move(death));
    }
    TellScripts(source, &AbstractTowerScript::OnAttackMade, attack);
    if (level.switchInterval > 0) source.showUniqueShootObject = source.switchedBehaviour;
    attack.SetDamageType(&source);
    // Dodge is subtracted from the hit chance. With a hit chance of 1 and a dodge of 0.25, the
    // numbers 0 to 74 hit and 75 to 99 miss.
    attack.hit = fraction < source.Get(&Stats::hit) - target.GetDodge();
    attack.damage = UnitLevel::GetFinalDamage(source.experienceLevel, attack.damage, target.ignoreExperience);
    return made;
}

// Must run before `CombineCritMultiplier`, which reads `isPlayer`. The switched state is copied,
// so the record keeps it even if the unit switches back before the shot lands.
void AttackInfo::TakeSide(Unit* source, bool side) {
    srcUnit = source;
    isPlayer = side;
    switchedBehaviour = source != nullptr && source->switchedBehaviour;
}

// Copies the stats as they are now, so a deferred attack lands with the damage range it had at
// launch. Without `useArea` the range is 0, which turns off splash damage. The critical multiplier
// is missing here because it depends on the target.
void AttackInfo::TakeStats(Unit& source, bool useArea) {
    damageMin = source.GetDamageMin();
    damageMax = source.GetDamageMax();
    damagePercent = source.GetDamagePercent();
    damageMultiplier = source.GetDamageMultiplier();
    instantKillChance = source.Get(&Stats::instantKillChance);
    aoeRange = useArea ? source.GetAOERange() : 0;
    aoeDamageRatio = source.GetAOERatio();
    critChance = source.Get(&Stats::critChance);
    if (source.Level().damagePerLevel) MultiplyByStars(source);
}

// Levels count from 0, so a unit at level 2 has its damage multiplied by 3, and 10 to 20 becomes
// 30 to 60. Call it once, after the damage fields are set, because a second call would multiply
// again.
void AttackInfo::MultiplyByStars(const Unit& source) {
    const auto stars = static_cast<float>(source.level + 1);
    damageMin *= stars;
    damageMax *= stars;
    damagePercent *= stars;
}

void AttackInfo::CombineCritMultiplier(const Unit* source, const Unit& target, float own) {
    // A target that is immune can still be hit critically if the side's own multiplier is above 2. This is intended.
    if (target.GetImmunedToCrit()) own = 0;
    // An own multiplier of 2 and a side's multiplier of 1.5 give 3 if multiplied, but 2.5 if
    // added, as only the parts above 1 add up. For an immune target the sum is 0.5, and since
    // callers require more than 1, there is no critical hit.
    const float sides = UnitLevel::CritMultiplier(isPlayer);
    // The level can lie beyond the end of `statsList`, so it is checked before `Level()` is read.
    const bool multiplies =
        source != nullptr && source->level < std::ssize(source->statsList) && source->Level().critIsMultiplicative;
    critMultiplier = multiplies ? own * sides : own + sides - 1;
}

// Rounds before applying the critical multiplier, so a critical result can be fractional: 10 to 20
// at 0.3 gives 13, and a multiplier of 2.5 makes it 32.5. The fraction is clamped, so the base
// stays within the damage range.
float AttackInfo::RollDamage(float fraction) const {
    const float base = damageMin + std::clamp(fraction, 0.0f, 1.0f) * (damageMax - damageMin);
    return Rounding::HalfToEven(base) * (critical ? critMultiplier : 1);
}

// If there is no percentage, returns false and leaves `damage` alone, which tells the caller to
// roll normal damage. At 5 percent, a target with 400 hit points takes 20. Measured by current hit
// points, the damage shrinks as the target weakens.
bool AttackInfo::TakePercentDamage(const Unit& target, bool ofMaximum) {
    if (!(damagePercent > 0)) return false;
    damage = damagePercent / 100 * (ofMaximum ? target.GetFullHP() : target.hp);
    return true;
}

void AttackInfo::SetDamageType(Unit* source) {
    const UnitTower* tower = source != nullptr ? source->GetTower() : nullptr;
    const bool electric = tower != nullptr && tower->ActiveElement() == TowerElement::Electric;
    damageType = electric ? DamageType::Electric : DamageType::Normal;
}

// Can be true with an empty `effectList`, while the attacker is switched and its level has switch
// effects. This reads the attacker's present state, not the copy in the record.
bool AttackInfo::UseEffect() const {
    if (srcUnit && srcUnit->switchedBehaviour && srcUnit->level < std::ssize(srcUnit->statsList)) {
        const Stats& level = srcUnit->Level();
        if (level.switchInterval > 0 && level.useSwitchEffects && !level.switchOnHitIDList.empty()) return true;
    }
    return !effectList.empty();
}

// ---------------------------------------------------------------- other attacks

AttackPtr AttackInfo::FromAbility(const Ability& ability, Unit& target, bool useArea, Unit* source,
                                  const EffectList* effects) {
    AttackPtr made = AttackPtr::New();
    AttackInfo& attack = *made;
    const bool side = source != nullptr ? source->IsPlayer : target.IsPlayer;
    attack.tgtUnit = &target;
    attack.TakeSide(source, side);
    attack.damageMin = ability.Get(&Stats::damageMin, side);
    attack.damageMax = ability.Get(&Stats::damageMax, side);
    attack.damagePercent = ability.Get(&Stats::damagePercent, side);
    if (ability.stats.damagePerLevel && source != nullptr) attack.MultiplyByStars(*source);
    attack.aoeRange = useArea ? ability.Get(&Stats::aoeRange, side) : 0;
    attack.aoeDamageRatio = ability.Get(&Stats::aoeDamageRatio, side);

    float ownMultiplier = 1;
    if (source != nullptr) {
        // An attacker whose level has no entry in `statsList` supplies its current critical values
        // instead. Without an attacker the chance stays 0, so the hit is never critical.
        const bool hasLevel = source->level < std::ssize(source->statsList);
        attack.critChance = hasLevel ? source->Get(&Stats::critChance) : source->currentCritChance;
        ownMultiplier = hasLevel ? source->Get(&Stats::critMultiplier) : source->currentCritMultiplier;
    }
    attack.CombineCritMultiplier(source, target, ownMultiplier);

    // Unlike `FromUnit`, this draws separate numbers for effects, critical hit, damage and hit, in
    // that order. Percentage damage skips the two in the middle.
    engine::Random& random = Chance(side, target);
    if (Roll(random, ability.Get(&Stats::effectOnHitChance, side)))
        attack.effectList = effects != nullptr ? *effects : ability.GetEffectList(side);

    if (!attack.TakePercentDamage(target, ability.stats.percentOfMaximum)) {
        attack.critical = Fraction(random) < attack.critChance && attack.critMultiplier > 1;
        attack.damage = attack.RollDamage(Fraction(random));
        // Only positive damage is scaled by armour and reduction. Negative damage heals and keeps
        // its full amount.
        if (attack.damage > 0)
            attack.damage =
                attack.damage * TableFactor(target, ability.stats.damageType) * (1 - target.GetDmgReduction());
    }
    if (ability.stats.ignoreBoss && target.isBoss) attack.damage = 0;
    attack.SetDamageType(source);
    attack.hit = Fraction(random) < ability.Get(&Stats::hit, side) - target.GetDodge();
    return made;
}

// Draws nothing and keeps the defaults, so the attack hits, isn't critical and has no splash
// range. `isPlayer` only counts if there is no source.
AttackPtr AttackInfo::Fixed(Unit* source, Unit& target, float damage, bool isPlayer) {
    AttackPtr made = AttackPtr::New();
    made->tgtUnit = &target;
    made->damage = damage;
    made->TakeSide(source, source != nullptr ? source->IsPlayer : isPlayer);
    return made;
}

AttackPtr AttackInfo::ForShow(Unit& source) { return Fixed(&source, source, 0, source.IsPlayer); }

// `Hit` ignores the area range of such a record, because its splash needs a source.
AttackPtr AttackInfo::Sourceless(Unit& target, float areaRange, float damage, bool isPlayer, int attackNumber,
                                 int level) {
    AttackPtr made = AttackPtr::New();
    made->tgtUnit = &target;
    made->aoeRange = areaRange;
    made->damage = damage;
    made->isPlayer = isPlayer;
    made->mpRandomSeed = attackNumber;
    made->level = level;
    return made;
}

AttackPtr AttackInfo::Deferred(Unit& source, bool useArea, const Given& given) {
    AttackPtr made = AttackPtr::New();
    made->TakeSide(&source, source.IsPlayer);
    made->TakeStats(source, useArea);
    made->deferred = true;
    // Every negative number becomes -1, which `SetTargetUnit` takes as not given.
    made->mpRandomSeed = std::max(given.attackNumber, -1);
    // With no target yet, this roll can't depend on whether the target is a boss, but the later
    // draws do.
    const float chance = source.Get(&Stats::effectOnHitChance);
    const bool withEffects = given.attackNumber >= 0
                                 ? static_cast<float>(given.attackNumber) / 100 < chance
                                 : Roll(CassetteController::GetRandom(source.IsPlayer, false), chance);
    if (withEffects) made->effectList = given.effects != nullptr ? *given.effects : source.GetEffectOnHit();
    if (source.Level().switchInterval > 0) source.showUniqueShootObject = source.switchedBehaviour;
    return made;
}

// Completes a record from `Deferred`. The attacker must still exist, because it is dereferenced at
// once.
void AttackInfo::SetTargetUnit(Unit& target) {
    Unit& source = *srcUnit;
    const Stats& level = source.Level();
    engine::Random& random = Chance(source.IsPlayer, target);
    // A given number serves both damage and hit. Otherwise each call draws a new one, so the two
    // are independent.
    const auto fraction = [&] { return mpRandomSeed >= 0 ? static_cast<float>(mpRandomSeed) / 100 : Fraction(random); };

    tgtUnit = &target;
    CombineCritMultiplier(&source, target, source.Get(&Stats::critMultiplier));
    if (!TakePercentDamage(target, level.percentOfMaximum)) {
        // This roll is drawn even if the attack number was given.
        critical = Fraction(random) < critChance && critMultiplier > 1;
        damage = damageMultiplier * RollDamage(fraction());
        damage = damage * TableFactor(target, level.damageType) * (1 - target.GetDmgReduction());
        source.showCritShootObject = critical;
    }
    TellScripts(source, &AbstractTowerScript::ModifyDamage, *this, target);
    aoeDamageBase = damage;

    const float chance = fraction();
    instantKill = chance < instantKillChance;
    if (instantKill && !target.isBoss) damage = target.hp;
    TellScripts(source, &AbstractTowerScript::OnAttackMade, *this);
    hit = chance < source.Get(&Stats::hit) - target.GetDodge();
    damage = UnitLevel::GetFinalDamage(source.experienceLevel, damage, target.ignoreExperience);
}

} // namespace TDCore
