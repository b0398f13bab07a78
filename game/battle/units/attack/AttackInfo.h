#pragma once

#include "engine/core/Ref.h"
#include "game/battle/units/attack/Recycled.h"
#include "game/battle/units/effects/Effect.h"

namespace TDCore {

class Ability;
class AttackInfo;
class Unit;
using AttackPtr = Recycled<AttackInfo>;

/// One attack: who attacks whom, how hard, and with which effects. Its random numbers are drawn when the record is
/// created, but a deferred attack draws some of them when it lands. They are always drawn in the same order, so that a
/// fight can be repeated exactly. The shot, the on-hit behaviours and the target share the record.
class AttackInfo {
public:
    enum class DamageType { Normal, Electric };

    /// Null if there is no attacker, or if its object was destroyed, as when a tower was merged. An attack on a unit
    /// then still does damage, but doesn't splash.
    engine::Ref<Unit> srcUnit;
    engine::Ref<Unit> tgtUnit;
    bool isPlayer = false; ///< Whether the player's side attacks.
    int level = 0;         ///< The attacker's level, only set by `Sourceless`.
    bool switchedBehaviour = false;
    bool deferred = false; ///< Whether it was created without a target.

    float damageMin = 0, damageMax = 0;
    float damageMultiplier = 1;
    float damagePercent = 0; ///< Damage as a percentage of the target's hit points.
    float aoeRange = 0, aoeDamageRatio = 0;
    float critChance = 0, critMultiplier = 0;
    float instantKillChance = 0;

    float damage = 0;
    float aoeDamageBase = 0; ///< Splash damage is a share of this.
    bool hit = true;
    bool critical = false;
    bool instantKill = false; ///< Whether the roll for an instant kill succeeded. The target may still be immune.
    EffectList effectList;
    /// A random number from 0 to 99 that decides damage, effects and whether the attack hits. -1 if not drawn.
    int mpRandomSeed = -1;
    DamageType damageType = DamageType::Normal;

    /// Values that aren't drawn or looked up, because the master or the caller has already decided them.
    struct Given {
        int attackNumber = -1;               ///< 0 to 99. If below 0, it is drawn.
        float critNumber = -1;               ///< 0 to 1. If 0 or less, it is drawn.
        const EffectList* effects = nullptr; ///< If set, these replace the attacker's own effects.
    };
    static AttackPtr FromUnit(Unit& source, Unit& target, bool useArea, const Given& given);
    static AttackPtr FromUnit(Unit& source, Unit& target, bool useArea) {
        return FromUnit(source, target, useArea, {});
    }
    /// Creates the hit of an ability, which may have no attacker.
    static AttackPtr FromAbility(const Ability& ability, Unit& target, bool useArea, Unit* source,
                                 const EffectList* effects);
    /// Creates an attack with exactly this damage.
    static AttackPtr Fixed(Unit* source, Unit& target, float damage, bool isPlayer);
    /// Creates an attack for a shot that is only for show: it draws no random number and hits nothing.
    static AttackPtr ForShow(Unit& source);
    static AttackPtr Sourceless(Unit& target, float areaRange, float damage, bool isPlayer, int attackNumber,
                                int level);
    /// Creates an attack whose target is only known when it lands.
    static AttackPtr Deferred(Unit& source, bool useArea, const Given& given);
    void SetTargetUnit(Unit& target);

    /// Returns whether the attack may apply effects.
    bool UseEffect() const;
    bool IsElectric() const { return damageType == DamageType::Electric; }

    /// Resets the record, but keeps the memory of its effect list.
    void Clear();

private:
    void TakeStats(Unit& source, bool useArea);
    void MultiplyByStars(const Unit& source);
    void TakeSide(Unit* source, bool side);
    void CombineCritMultiplier(const Unit* source, const Unit& target, float own);
    float RollDamage(float fraction) const;
    bool TakePercentDamage(const Unit& target, bool ofMaximum);
    void SetDamageType(Unit* source);
};

} // namespace TDCore
