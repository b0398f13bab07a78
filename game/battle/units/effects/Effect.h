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

/// What an effect does in addition to changing stats.
struct EffectFlags {
    bool stun = false;
    bool stunNoImmunity = false; ///< Like `stun`, but `CleanseStuns` doesn't end it.
    // `transform` and `randomSprout` turn the tower into a random one. `promote` and `demote` change its level by one.
    bool transform = false, randomSprout = false, promote = false, demote = false;
    bool overrideTargetMode = false;
    TargetMode newTargetMode = TargetMode::NearestToDestination;

    void Add(const EffectFlags& other);
    void Describe(engine::Fields& f);
};

/// A status effect: the stats and flags that it changes, how long it lasts and how it stacks. Records are shared and
/// never changed, so copy one to give it another duration or value. Each unit keeps track of the time that is left.
class Effect : public TDItem, public EffectFlags {
public:
    enum class SrcType { Tower, Ability, Creep, Perk, None };
    enum class EffType {
        Modifier,           ///< Values are added.
        Multiplier,         ///< Values are multiplied.
        AdditiveMultiplier, ///< Values are added to the multipliers.
    };
    enum class OverrideCondition { Always, InstantKill };

    // The source of the effect.
    int ID = 0;
    SrcType srcType = SrcType::None;
    int srcPrefabID = 0;
    bool isOfPlayer = false; ///< Whether the unit that gave it is on the player's side.

    bool stackable = false;
    int maxStacks = -1; ///< -1: no limit.
    float duration = 1;
    float tempImmunity = 0; ///< Seconds in which the unit ignores this effect after getting it.
    // If `groupStacking` is set, only the effects with the highest priority in their group count.
    bool groupStacking = false;
    std::string effectGroup;
    int groupPriority = 0;

    EffType effType = EffType::Multiplier;
    Stats stats;
    std::vector<TowerType> validTowerTypes; ///< The towers that a support effect can affect. If empty, all.

    bool useSOOverride = false;
    TemplateOf<ShootObject> overrideShootObject;
    OverrideCondition soOverrideCondition = OverrideCondition::Always;
    bool useTOOverride = false;
    TemplateOf<TrapObject> overrideTrapObject;

    VisualObject hitVisualEffect;            ///< Shown once, when the effect is applied.
    engine::TemplateName activeVisualEffect; ///< Shown on the unit while the effect counts.

    bool IsMultiplier() const { return effType == EffType::Multiplier; }
    bool FromTower() const { return srcType == SrcType::Tower; }
    bool FromCreep() const { return srcType == SrcType::Creep; }
    /// Returns whether both are the same effect, and their `ID`, `srcType` and `srcPrefabID` are equal.
    static bool FromSimilarSource(const Effect& a, const Effect& b);

    /// These prepare the record for totalling other effects, as a sum or as a product of factors.
    void SetAsModifier(bool reset);
    void SetAsMultiplier(bool reset);
    void Reset();

    void SetType(int id, SrcType type, int giverPrefabID);
    void SetType(int id, const Unit& giver);

    void ApplyModifier(const Effect& other);
    void ApplyMultiplier(const Effect& other);
    /// Returns a copy with the changes of the side's perks.
    std::shared_ptr<Effect> ModifyWithPerk(bool isPlayer) const;

    /// These return the shot or trap that a unit under this effect uses instead of its own, or nullptr.
    const ShootObject* GetOverrideShootObject(const AttackInfo& attack) const;
    const TrapObject* GetOverrideTrapObject() const;

    void Describe(engine::Fields& f);
};

using EffectPtr = std::shared_ptr<const Effect>;
using EffectList = std::vector<EffectPtr>;

} // namespace TDCore
