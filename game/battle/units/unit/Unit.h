#pragma once

#include "engine/core/Event.h"
#include "engine/drawing/Picture.h"
#include "game/battle/board/TowerType.h"
#include "game/battle/units/attack/AttackCycle.h"
#include "game/battle/units/effects/StatusEffects.h"
#include "game/battle/units/unit/Turret.h"
#include "game/battle/units/unit/UnitAnimations.h"
#include "game/battle/fight/Stepped.h"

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
/// A fight runs in fixed steps, so that it is the same at every frame rate: what decides anything belongs into
/// `OnStep`, where a derived class calls `StepUnit` first.
class Unit : public Stepped {
public:
    Unit() : Stepped(StepOrder::Creeps) {}

    // ---------------------------------------------------------------- what every step reads
    // It lies together, at the front, so that a crowd costs few reads of the memory. Keep it small.
    bool IsPlayer = false; ///< On the local player's side.
    bool isBoss = false;
    bool attacksNeedSteps = false;    ///< Not those of a creep that has never shot and has no behaviours.
    bool hasInitialSkillCast = false; ///< The time to the first skill runs down before the cooldown does.
    int level = 0;                    ///< Whoever changes it, or the stats, of a living unit calls `UpdateStatsCache`.
    float unitRadius = 0.25f;
    float hp = 10, sh = 0;
    float shStagger = 0; ///< Seconds until the shield comes back.
    float cooldown = 0;
    float initialSkillCast = std::numeric_limits<float>::infinity();
    float scanCooldown = 0, scanInterval = 0.1f; ///< Until the target is checked again.
    float aimCD = 0;                             ///< Seconds until it may turn again after a shot.

private:
    /// Kept by `UpdateStatsCache`.
    struct {
        float speed = 0, attackRange = 0;
        bool regenerates = false; ///< Hit points or shield can change by themselves.
    } cached;

public:
    StatusEffects effects{*this};

    // ---------------------------------------------------------------- what every step of one that attacks reads
    engine::Ref<Unit> attackTarget;
    AttackCycle attacks{*this};
    Turret turret{*this};

    // ---------------------------------------------------------------- who it is
    int prefabID = -1; ///< Which card, or which kind of creep.
    int instanceID = -1;
    std::string unitName;
    engine::Picture icon;
    std::string desp = "unit description";
    bool isLargeCreep = false;                    ///< Can't be killed at one blow.
    engine::Ref<engine::SceneObject> renderObj;   ///< What is seen of it.
    engine::Ref<engine::SceneObject> targetPoint; ///< Where attacks hit it. None: its own place.
    engine::Ref<UnitFrame> unitFrame;

    virtual TowerType GetTowerType() const { return TowerType::None; }
    bool IsTower() const { return GetTowerType() != TowerType::None; }
    virtual bool IsCreep() const { return false; }
    virtual UnitTower* GetTower() { return nullptr; }
    virtual UnitCreep* GetCreep() { return nullptr; }
    virtual bool IsTurret() const { return false; } ///< Aims and shoots.
    virtual bool IsAOE() const { return false; }
    virtual bool IsResource() const { return false; }
    virtual bool IsSpawner() const { return false; }
    virtual bool IsTrapTower() const { return false; }
    virtual bool IsBasic() const { return false; }
    virtual bool IsFlying() const { return false; }
    virtual bool IsPreview() const { return false; }
    virtual bool InConstruction() const { return false; }
    virtual TargetGroup GetTargetGroup() const { return TargetGroup::All; }
    virtual int GetNodeID() const { return 0; } ///< The place on its board.

    // ---------------------------------------------------------------- where it is
    glm::vec3 GetPos() const { return object->transform.Position(); }
    glm::vec3 GetTargetPoint() const { return (targetPoint ? *targetPoint : *object).transform.Position(); }
    /// A place that the bot imagines while it weighs a move; else the real one.
    glm::vec3 ConsideredPos() const { return consideredPos.value_or(GetPos()); }
    std::optional<glm::vec3> consideredPos;

    // The way of a creep; 0 for a tower.
    virtual float GetPathDist() const { return 0; } ///< Length of its path.
    virtual int GetWPIdx() const { return 0; }
    virtual int GetSubWPIdx() const { return 0; }
    virtual glm::vec3 GetTargetPos() const { return glm::vec3(0); }
    virtual float GetDistToEnd() const { return 0; }
    float GetDistToTargetPos() const;
    float GetSqrDistToTargetPos() const;
    /// The same at once, to compare crowds by.
    struct Progress {
        float pathDist = 0;
        int wpIdx = 0, subWpIdx = 0;
        float sqrDistToTargetPos = 0;

        /// Along the same path.
        bool IsFurtherThan(const Progress& other) const {
            if (wpIdx != other.wpIdx) return wpIdx > other.wpIdx;
            if (subWpIdx != other.subWpIdx) return subWpIdx > other.subWpIdx;
            return sqrDistToTargetPos < other.sqrDistToTargetPos;
        }
    };
    virtual Progress GetProgress() const { return {.sqrDistToTargetPos = GetSqrDistToTargetPos()}; }

    // ---------------------------------------------------------------- stats
    std::vector<Stats> statsList{Stats()}; ///< One for each level.
    int experienceLevel = 0;
    bool ignoreExperience = false; ///< Damage to it isn't scaled by levels.

    const Stats& Level() const { return statsList.at(level); }

    /// Every stat is read here: what the level says and effects and perks add, times what they multiply. Stats that
    /// follow a rule beyond that have a getter of their own below.
    float Get(Stat stat) const { return Changed(Level().*stat, stat); }

    float GetFullHP() const { return Get(&Stats::hp); }
    float GetFullSH() const { return Get(&Stats::sh); }
    float GetHPRatio() const;
    float GetSHRatio() const;
    float GetAttackRange() const { return cached.attackRange; } ///< Not of a template.
    // These are others while the unit acts in its switched way.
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

    /// Works out again what effects and perks change. Runs whenever the effects, the level or the way in which the unit
    /// acts have changed.
    void UpdateStatsCache();

    // Effects that it gives to whom it hits and to its neighbours: ids, for all levels.
    void AddToHitEffects(int effectID, bool blockDuplicates);
    void RemoveFromHitEffects(int effectID);
    void AddToSupportEffects(int effectID, bool blockDuplicates);
    void RemoveFromSupportEffects(int effectID);
    /// The effects that its attacks carry, as its side's perks change them. Stays valid until the next call.
    const EffectList& GetEffectOnHit();
    EffectList GetSupportEffect() const;

    // ---------------------------------------------------------------- hit points and effects
    bool percentHitApplied = false; ///< It has had its one hit that takes a share of its hit points.

    bool IsDestroyed() const { return hp <= 0 || object == nullptr || !object->IsActive(); }
    bool IsStunned() const { return effects.flags.stun || effects.flags.stunNoImmunity; }
    void ApplyEffect(const EffectPtr& effect) { effects.ApplyEffect(effect); }

    /// Takes a hit: splash around it, shield, damage, effects and, if need be, death. A damage of 0 or more replaces
    /// the attack's own.
    void ApplyAttack(AttackInfo& attack, float overrideDamage = -1);
    /// Ends the unit.
    virtual void Destroyed(bool /*spawnEffDestroyed*/) {}
    /// Reacts to the element of what hit it.
    virtual void CheckAttackElement(const AttackInfo&) {}

    // ---------------------------------------------------------------- targets
    TargetMode targetMode = TargetMode::NearestToDestination;
    bool shootsWhoHasItsEffect = false;         ///< A tower that spreads its effect goes on shooting when all have it.
    float targetingFov = 360, targetingDir = 0; ///< It sees this many degrees around this direction.
    std::vector<engine::Ref<Unit>> allAttackTargets; ///< With the extra ones, in the order of choosing.
    int attackTargetNode = -1;                       ///< A place on the board to shoot at when there is no target.

    /// Keeps the target while it can be reached, else chooses anew.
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
    float AOEfraction = 1; ///< Share of the units in reach that an area attack hits.
    int AOEspecifiedNumber = 0;

    // A merge makes it shoot once more.
    bool mergeAttackPending = false, mergeAttackShotProcessed = false;

    // Crit values that a trap keeps from the tower that threw it.
    float currentCritChance = 0, currentCritMultiplier = 0;
    /// Makes this unit, which doesn't fight itself, as strong as another one is now.
    void CopyStrengthFrom(const Unit& other);

    /// Extra damage that a script of the tower grants. Of several, the one added last decides.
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
    /// Lets its look wear its icon.
    void ShowIcon();

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnStep() override { StepUnit(IsTurret(), InConstruction()); }
    void PrefetchFields() const override;
    void PrefetchPointees() const override;
    void Describe(engine::Fields& f) override;

protected:
    /// Cooldowns, effects, regeneration and attacks.
    void StepUnit(bool isTurret, bool inConstruction);
    virtual void AddPerks() {} ///< To what follows.
    float SpeedByStats() const { return cached.speed; }

    // What effects and perks add to each stat, and what they multiply it by.
    StatValues modifiers = StatValues::Neutral(false), multipliers = StatValues::Neutral(true);
    float Changed(float base, Stat stat) const { return (base + modifiers.*stat) * multipliers.*stat; }

private:
    bool UsesSwitchDamage() const { return switchedBehaviour && Level().useSwitchDamage; }
    void CheckTarget();
    /// Shield and hit points that come and go by themselves. False when the unit didn't survive.
    bool Regenerate(float seconds);
    void BuildEffectsOnHit();

    std::vector<std::pair<const engine::Component*, DamageBonus>> damageBonuses;
    EffectList effectsOnHit;
    unsigned perksOfEffectsOnHit = 0;
    int levelOfEffectsOnHit = -1;
    bool switchedOfEffectsOnHit = false;
};

} // namespace TDCore
