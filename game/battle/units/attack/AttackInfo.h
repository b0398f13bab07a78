#pragma once

#include "engine/core/Ref.h"
#include "game/battle/units/attack/Recycled.h"
#include "game/battle/units/effects/Effect.h"

namespace TDCore {

class Ability;
class AttackInfo;
class Unit;
using AttackPtr = Recycled<AttackInfo>;

/// One attack: who attacks whom, how hard, and what rides along. All chance is drawn when the record is made, from the
/// source of the attacker's side and always in the same order, so that the same fight can be repeated to the last bit.
/// The shot, the on-hit behaviours and the target share the record until the hit is applied.
class AttackInfo {
public:
    enum class DamageType { Normal, Electric };

    /// Shots and traps outlive a tower that is merged away: then they still hurt, but don't splash or count for a card.
    engine::Ref<Unit> srcUnit;
    engine::Ref<Unit> tgtUnit;
    bool isPlayer = false; ///< The side that attacks.
    int level = 0;         ///< Of an attack without an attacker.
    bool switchedBehaviour = false;
    bool deferred = false; ///< It was made without a target.

    float damageMin = 0, damageMax = 0;
    float damageMultiplier = 1;
    float damagePercent = 0; ///< Above 0: damage is this many percent of the target's hit points.
    float aoeRange = 0, aoeDamageRatio = 0;
    float critChance = 0, critMultiplier = 0;
    float instantKillChance = 0;

    float damage = 0;
    float aoeDamageBase = 0; ///< Splash is a share of this.
    bool hit = true;
    bool critical = false;
    bool instantKill = false; ///< The roll succeeded; bosses survive it all the same.
    EffectList effectList;
    int mpRandomSeed = -1; ///< The attack number, 0 to 99, or -1.
    DamageType damageType = DamageType::Normal;

    /// What a match over the network, or a caller with effects of its own, decides beforehand.
    struct Given {
        int attackNumber = -1;               ///< 0 to 99. Below 0: drawn.
        float critNumber = -1;               ///< 0 to 1. Below 0: drawn.
        const EffectList* effects = nullptr; ///< In place of the attacker's own.
    };
    static AttackPtr FromUnit(Unit& source, Unit& target, bool useArea, const Given& given);
    static AttackPtr FromUnit(Unit& source, Unit& target, bool useArea) {
        return FromUnit(source, target, useArea, {});
    }
    /// A hit by an ability; it may have no attacker.
    static AttackPtr FromAbility(const Ability& ability, Unit& target, bool useArea, Unit* source,
                                 const EffectList* effects);
    /// Damage that is already known.
    static AttackPtr Fixed(Unit* source, Unit& target, float damage, bool isPlayer);
    /// For a shot that is only seen: it draws no number and hits nobody.
    static AttackPtr ForShow(Unit& source);
    static AttackPtr Sourceless(Unit& target, float areaRange, float damage, bool isPlayer, int attackNumber,
                                int level);
    /// An attack whose target is only known when it lands.
    static AttackPtr Deferred(Unit& source, bool useArea, const Given& given);
    void SetTargetUnit(Unit& target);

    /// The attack's effects count.
    bool UseEffect() const;
    bool IsElectric() const { return damageType == DamageType::Electric; }

    /// As new, but with the memory of its lists.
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
