#pragma once

#include "engine/core/Event.h"
#include "engine/drawing/Picture.h"
#include "game/battle/board/TowerType.h"
#include "game/battle/fight/Stepped.h"
#include "game/battle/units/attack/AttackCycle.h"
#include "game/battle/units/effects/StatusEffects.h"
#include "game/battle/units/unit/Turret.h"
#include "game/battle/units/unit/UnitAnimations.h"

#include <functional>
#include <optional>
#include <vector>

namespace TDCore {

class AttackInfo;
class OnHitBehaviour;
class ShootObject;
class TrapObject;
class UnitCreep;
class UnitFrame;
class UnitTower;

/// What towers and creeps have in common: stats for each level, hit points, effects, a target and attacks.
///
/// A fight runs in fixed steps, so that it is the same at every frame rate. Anything that affects it belongs in
/// `OnStep`. A derived class calls `StepUnit` there.
class Unit : public Stepped {
public:
    Unit() : Stepped(StepOrder::Creeps) {}

    // ---------------------------------------------------------------- fields that every step reads
    // These fields are together at the front, so that even many units need few memory reads. Keep them small.
    bool IsPlayer = false; ///< Whether the unit is on the local player's side.
    bool isBoss = false;
    bool attacksNeedSteps = false; ///< False for a creep that has never shot and has no on-hit behaviours.
    /// Whether `initialSkillCast` is still counting down. `cooldown` counts down only after that.
    bool hasInitialSkillCast = false;
    /// After changing `level` or the stats of a living unit, call `UpdateStatsCache`.
    int level = 0;
    float unitRadius = 0.25f;
    float hp = 10, sh = 0;
    float shStagger = 0; ///< Seconds until the shield regenerates.
    float cooldown = 0;
    float initialSkillCast = std::numeric_limits<float>::infinity();
    float scanCooldown = 0, scanInterval = 0.1f; ///< Seconds until the next `CheckTarget`.
    float aimCD = 0;                             ///< Seconds until the unit may turn again after a shot.

private:
    /// Set by `UpdateStatsCache`.
    struct {
        float speed = 0, attackRange = 0;
        bool regenerates = false; ///< Whether the unit has a shield, or effects that heal or drain it.
    } cached;

public:
    StatusEffects effects{*this};

    // ---------------------------------------------------------------- fields that every step of an attacker reads
    engine::Ref<Unit> attackTarget;
    AttackCycle attacks{*this};
    Turret turret{*this};

    // ---------------------------------------------------------------- identity
    int prefabID = -1; ///< Identifies the kind of tower or creep.
    int instanceID = -1;
    std::string unitName;
    engine::Picture icon;
    std::string desp = "unit description";
    bool isLargeCreep = false;                    ///< If true, the creep is immune to instant kills.
    engine::Ref<engine::SceneObject> renderObj;   ///< The visible part of the unit.
    engine::Ref<engine::SceneObject> targetPoint; ///< Where attacks hit. By default the unit's own position.
    engine::Ref<UnitFrame> unitFrame;

    virtual TowerType GetTowerType() const { return TowerType::None; }
    bool IsTower() const { return GetTowerType() != TowerType::None; }
    virtual bool IsCreep() const { return false; }
    virtual UnitTower* GetTower() { return nullptr; }
    virtual UnitCreep* GetCreep() { return nullptr; }
    virtual bool IsTurret() const { return false; } ///< Whether the unit aims and shoots.
    virtual bool IsAOE() const { return false; }
    virtual bool IsResource() const { return false; }
    virtual bool IsSpawner() const { return false; }
    virtual bool IsTrapTower() const { return false; }
    virtual bool IsBasic() const { return false; }
    virtual bool IsFlying() const { return false; }
    virtual bool IsPreview() const { return false; }
    virtual bool InConstruction() const { return false; }
    virtual TargetGroup GetTargetGroup() const { return TargetGroup::All; }
    virtual int GetNodeID() const { return 0; } ///< A tower's node on its board.

    // ---------------------------------------------------------------- position
    glm::vec3 GetPos() const { return object->transform.Position(); }
    glm::vec3 GetTargetPoint() const { return (targetPoint ? *targetPoint : *object).transform.Position(); }
    /// Returns the position that a bot imagines while it considers a move, and otherwise the real one.
    glm::vec3 ConsideredPos() const { return consideredPos.value_or(GetPos()); }
    std::optional<glm::vec3> consideredPos;

    // A creep's progress on its way. For a tower, these mean nothing.
    virtual float GetPathDist() const { return 0; } ///< Distance from the start of its path to the exit.
    virtual int GetWPIdx() const { return 0; }
    virtual int GetSubWPIdx() const { return 0; }
    virtual glm::vec3 GetTargetPos() const { return glm::vec3(0); }
    virtual float GetDistToEnd() const { return 0; }
    float GetDistToTargetPos() const;
    float GetSqrDistToTargetPos() const;
    /// The values that decide which of two creeps is closer to the exit, in one call because many creeps are compared.
    struct Progress {
        float pathDist = 0;
        int wpIdx = 0, subWpIdx = 0;
        float sqrDistToTargetPos = 0;

        /// Returns whether this unit is further along the same path.
        bool IsFurtherThan(const Progress& other) const {
            if (wpIdx != other.wpIdx) return wpIdx > other.wpIdx;
            if (subWpIdx != other.subWpIdx) return subWpIdx > other.subWpIdx;
            return sqrDistToTargetPos < other.sqrDistToTargetPos;
        }
    };
    virtual Progress GetProgress() const { return {.sqrDistToTargetPos = GetSqrDistToTargetPos()}; }

    // ---------------------------------------------------------------- stats
    std::vector<Stats> statsList{Stats()}; ///< One per level.
    int experienceLevel = 0;
    /// If true, neither damage to the unit nor its hit points are scaled by levels.
    bool ignoreExperience = false;

    const Stats& Level() const { return statsList.at(level); }

    /// Returns a stat's current value: the level's own value plus what effects and perks add, times their factors.
    /// Stats that follow additional rules have their own getters below.
    float Get(Stat stat) const { return Changed(Level().*stat, stat); }

    float GetFullHP() const { return Get(&Stats::hp); }
    float GetFullSH() const { return Get(&Stats::sh); }
    float GetHPRatio() const;
    float GetSHRatio() const;
    float GetAttackRange() const { return cached.attackRange; } ///< 0 for a template.
    // These can return other values while `switchedBehaviour` is set.
    float GetDamageMin() const;
    float GetDamageMax() const;
    float GetDamagePercent() const;
    float GetDamageMultiplier() const;
    float GetAOERange() const;
    float GetAOERatio() const;
    int GetBonusTargets() const;

    virtual float GetCooldown() const;
    float GetTimeInterval() const;
    float GetDodge() const { return std::max(Get(&Stats::dodge), 0.0f); }
    float GetDmgReduction() const { return std::min(Get(&Stats::dmgReduc), 1.0f); }
    float GetCritReduction() const { return std::max(Get(&Stats::critReduc), 0.0f); }
    bool GetImmunedToCrit() const { return Level().critReduc == std::numeric_limits<float>::infinity(); }
    std::vector<float> GetSaiyanCooldowns() const;
    static constexpr float supportRange = 1.1f;

    /// Recalculates the stats from the unit's level, effects and perks.
    void UpdateStatsCache();

    // These change which effects the unit gives to its targets and neighbours, at all of its levels.
    void AddToHitEffects(int effectID, bool blockDuplicates);
    void RemoveFromHitEffects(int effectID);
    void AddToSupportEffects(int effectID, bool blockDuplicates);
    void RemoveFromSupportEffects(int effectID);
    /// Returns the effects of the unit's attacks. Valid until the next call.
    const EffectList& GetEffectOnHit();
    EffectList GetSupportEffect() const;

    // ---------------------------------------------------------------- hit points and effects
    /// Set by the first ordinary attack for a percentage of the hit points. Later ones deal normal damage.
    bool percentHitApplied = false;

    bool IsDestroyed() const { return hp <= 0 || object == nullptr || !object->IsActive(); }
    bool IsStunned() const { return effects.flags.stun || effects.flags.stunNoImmunity; }
    void ApplyEffect(const EffectPtr& effect) { effects.ApplyEffect(effect); }

    /// Applies a hit: splash damage around the unit, shield, damage, effects and possibly death. If `overrideDamage` is
    /// 0 or more, it replaces the attack's own damage.
    void ApplyAttack(AttackInfo& attack, float overrideDamage = -1);
    /// Removes the unit from the fight.
    virtual void Destroyed(bool /*spawnEffDestroyed*/) {}
    /// Lets a creep remember the last attacker's element for its death effect.
    virtual void CheckAttackElement(const AttackInfo&) {}

    // ---------------------------------------------------------------- targets
    TargetMode targetMode = TargetMode::NearestToDestination;
    /// Lets a tower that spreads its effect also shoot at creeps that already have it.
    bool shootsWhoHasItsEffect = false;
    float targetingFov = 360, targetingDir = 0; ///< In degrees: how wide the unit sees, and in which direction.
    /// The targets that the unit has chosen itself, including extra ones, in the order in which it chose them.
    std::vector<engine::Ref<Unit>> allAttackTargets;
    int attackTargetNode = -1; ///< The node to shoot at if there is no target.

    /// Keeps the target while it is within reach, and otherwise chooses another one.
    void ScanForTarget();
    bool IsTargetModeBasic() const;
    void CycleTargetMode();
    bool UseDirectionalTargeting() const { return targetingFov > 0 && targetingFov < 360; }
    virtual bool SkipTargetScan() const { return false; }

    // ---------------------------------------------------------------- attacks
    int remainingAmmo = 0;
    int attackCount = 0;
    bool switchedBehaviour = false, forceSwitchBehaviour = false;

    TemplateOf<ShootObject> shootObject, critShootObject, uniqueShootObject;
    bool showUniqueShootObject = false, showCritShootObject = false;
    TemplateOf<TrapObject> trapObject;
    float AOEfraction = 1; ///< The share of the units within reach that an area attack hits.
    int AOEspecifiedNumber = 0;

    // Used by `Nuke`.
    bool mergeAttackPending = false, mergeAttackShotProcessed = false;

    // Critical chance and multiplier of the unit that `CopyStrengthFrom` has copied.
    float currentCritChance = 0, currentCritMultiplier = 0;
    /// Makes this unit, which doesn't fight itself, as strong as `other` is now.
    void CopyStrengthFrom(const Unit& other);

    /// Extra damage from a script of the tower. If there are several, only the one added last counts.
    using DamageBonus = std::function<float(float baseDamage, Unit& target)>;
    void AddDamageBonus(const engine::Component& owner, DamageBonus bonus);
    void RemoveDamageBonus(const engine::Component& owner);
    float GetDamageBonus(float baseDamage, Unit& target) const;
    engine::Event<AttackInfo&, Unit&> OnShotFired;

    virtual bool CreepIsOnAttackCD() const { return false; }
    virtual void CreepAttackCount() {}
    virtual void UpdateRemainingAmmo(int ammo) { remainingAmmo = ammo; }

    // ---------------------------------------------------------------- looks
    UnitAnimations animations{*this};
    bool isBeingDragged = false;
    void SetTowerDragStatus(bool isDragging);
    /// Shows the unit's icon on its sprite.
    void ShowIcon();

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnStep() override { StepUnit(IsTurret(), InConstruction()); }
    void PrefetchFields() const override;
    void PrefetchPointees() const override;
    void Describe(engine::Fields& f) override;

protected:
    /// Updates cooldowns, effects, regeneration and attacks.
    void StepUnit(bool isTurret, bool inConstruction);
    virtual void AddPerks() {} ///< Adds the side's perks to `modifiers` and `multipliers`.
    float SpeedByStats() const { return cached.speed; }

    // What effects and perks add to each stat, and what they multiply it by.
    StatValues modifiers = StatValues::Neutral(false), multipliers = StatValues::Neutral(true);
    float Changed(float base, Stat stat) const { return (base + modifiers.*stat) * multipliers.*stat; }

private:
    bool UsesSwitchDamage() const { return switchedBehaviour && Level().useSwitchDamage; }
    void CheckTarget();
    /// Regenerates or drains the shield and the hit points. Returns false if the unit didn't survive.
    bool Regenerate(float seconds);
    void BuildEffectsOnHit();

    std::vector<std::pair<const engine::Component*, DamageBonus>> damageBonuses;
    EffectList effectsOnHit;
    unsigned perksOfEffectsOnHit = 0;
    int levelOfEffectsOnHit = -1;
    bool switchedOfEffectsOnHit = false;
};

} // namespace TDCore
