#pragma once

#include "game/battle/looks/VisualObject.h"
#include "game/battle/units/databases/TemplateOf.h"
#include "game/battle/units/effects/TDItem.h"
#include "game/battle/units/stats/Stats.h"

#include <memory>
#include <vector>

namespace TDCore {

class AttackInfo;
class ShootObject;
class TrapObject;
class Unit;
enum class TowerType;

/// What an effect does besides changing stats.
struct EffectFlags {
    bool stun = false;
    bool stunNoImmunity = false; ///< Stuns too, but no cleansing of stuns ends it.
    // Asks the tower to change: into another card, a random card, a level up, a level down.
    bool transform = false, randomSprout = false, promote = false, demote = false;
    bool overrideTargetMode = false;
    TargetMode newTargetMode = TargetMode::NearestToDestination;

    void Add(const EffectFlags& other);
    void Describe(engine::Fields& f);
};

/// A status effect: a bundle of changed stats and flags, how long it lasts and how it stacks. Records are shared and
/// never changed; who wants another duration or value makes a copy. A unit keeps the time left itself.
class Effect : public TDItem, public EffectFlags {
public:
    enum class SrcType { Tower, Ability, Creep, Perk, None };
    enum class EffType {
        Modifier,           ///< Values are added.
        Multiplier,         ///< Values are multiplied.
        AdditiveMultiplier, ///< Values are added to the multipliers.
    };
    enum class OverrideCondition { Always, InstantKill };

    // Who gave it.
    int ID = 0;
    SrcType srcType = SrcType::None;
    int srcPrefabID = 0;
    bool isOfPlayer = false; ///< The giver's side.

    bool stackable = false;
    int maxStacks = -1; ///< -1: no limit.
    float duration = 1;
    float tempImmunity = 0; ///< Seconds for which the unit then ignores this effect.
    // Of one group, only the effects with the highest priority count.
    bool groupStacking = false;
    std::string effectGroup;
    int groupPriority = 0;

    EffType effType = EffType::Multiplier;
    Stats stats;
    std::vector<TowerType> validTowerTypes; ///< For support effects. Empty: every type.

    bool useSOOverride = false;
    TemplateOf<ShootObject> overrideShootObject;
    OverrideCondition soOverrideCondition = OverrideCondition::Always;
    bool useTOOverride = false;
    TemplateOf<TrapObject> overrideTrapObject;

    VisualObject hitVisualEffect;            ///< Shown once, when the effect is applied.
    engine::TemplateName activeVisualEffect; ///< Stays with the unit as long as the effect.

    bool IsMultiplier() const { return effType == EffType::Multiplier; }
    bool FromTower() const { return srcType == SrcType::Tower; }
    bool FromCreep() const { return srcType == SrcType::Creep; }
    /// Given by the same kind of unit at the same level.
    static bool FromSimilarSource(const Effect& a, const Effect& b);

    /// A sum to which other effects are added, or multiplied.
    void SetAsModifier(bool reset);
    void SetAsMultiplier(bool reset);
    void Reset();

    void SetType(int id, SrcType type, int giverPrefabID);
    void SetType(int id, const Unit& giver);

    void ApplyModifier(const Effect& other);
    void ApplyMultiplier(const Effect& other);
    /// A copy with the changes that the side's perks make.
    std::shared_ptr<Effect> ModifyWithPerk(bool isPlayer) const;

    /// The shot, or trap, that a unit under this effect uses instead of its own. None: its own.
    const ShootObject* GetOverrideShootObject(const AttackInfo& attack) const;
    const TrapObject* GetOverrideTrapObject() const;

    void Describe(engine::Fields& f);
};

using EffectPtr = std::shared_ptr<const Effect>;
using EffectList = std::vector<EffectPtr>;

} // namespace TDCore
