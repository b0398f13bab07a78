#pragma once

#include "engine/core/Event.h"
#include "game/battle/looks/VisualObject.h"
#include "game/battle/units/databases/TemplateOf.h"
#include "game/battle/waves/creeps/CreepValues.h"

#include <limits>
#include <optional>
#include <vector>

namespace TDCore {

class Unit;
class UnitCreep;

/// What a creep does whenever its cooldown is over.
enum class CreepType {
    Default, ///< Does nothing.
    Turret,  ///< Shoots at a tower.
    AOE,     ///< Hits towers around it.
    Support, ///< Gives its effects to creeps around it.
    Spawner,
    Dasher,
    SelfHeal,
    Rest, ///< A pause between the types in `multiTypeCreep`.
};

/// Creeps that come from another one, their mother. They have these shares of her values. If `mulHP`, `mulSH` or
/// `mulSpd` is 0 or less, they have their own kind's value. If `mulRsc` is below 0, they have her full reward.
struct SubCreeps {
    TemplateOf<UnitCreep> prefab;
    int count = 1;
    float mulHP = 0.5f, mulSH = 0.5f, mulSpd = 0.5f, mulRsc = 0.5f;

    CreepValues ValuesFrom(const UnitCreep& mother) const;
    void Describe(engine::Fields& f);
};

/// The abilities of a creep, and how a boss stops to use them.
class CreepAbilities {
public:
    explicit CreepAbilities(UnitCreep& creep) : creep(creep) {}

    CreepType creepType = CreepType::Default;
    std::vector<CreepType> multiTypeCreep; ///< If set, the creep goes through these types in turn.
    /// How often the creep goes through `multiTypeCreep` before it only walks. If 0, it keeps the first type.
    int MultiCreepTypeLoops = 0;

    bool stopToAttack = false;
    int attackLimitPerStop = 3;
    /// Seconds between two stops to shoot. A boss with `stopToAttack` also stands still for half this time after an
    /// area attack or after spawning creeps. The cooldown of an area attack only begins after the full time.
    float stopToAttackCooldown = 2;
    bool AOEuniqueOnly = false; ///< If true, skips towers that still have an effect from this kind of creep.
    float healPercentage = 0, healValue = 0;
    SubCreeps spawner; ///< Creeps that come out of the portal while this creep lives.
    /// Creeps that continue from where this creep dies. If this creep is a spawner, they come out of the portal
    /// instead.
    SubCreeps spawnOnDestroyed;
    VisualObject aimIndicator;

    /// Counts a boss's shots, the towers in reach of its area attacks and the creeps from its `spawner`, for the
    /// player's statistics.
    int bossAbilityCount = 0;
    /// Raised after an area attack, with the towers that it hit.
    engine::Event<const std::vector<Unit*>&> OnCreepAOEFunction;
    /// Raised when the creep has used an ability that is worth showing.
    engine::Event<CreepType> onUsed;

    void Reset(); ///< Called when the creep comes into play.
    void Step(float seconds);
    void Stop(); ///< Called when the creep is gone.
    void ReleaseSubCreeps();

    bool IsAiming() const { return aimIndicatorSpawned; }
    bool IsOnAttackCD() const { return stopToAttack && stopToAttackCD > 0; }
    /// Called after each attack that the creep makes as a `Turret`.
    void CountAttack();

    void Describe(engine::Fields& f);

private:
    void StopAndAim();
    void MarkTarget();
    bool IsDue();
    void Use();
    void AttackArea();
    void Support();
    void ClearBuffOnTarget(UnitCreep& target);
    void Spawn();
    void Heal();
    void SpawnAll(const SubCreeps& young, bool atPortal);
    /// Begins the cooldown after `seconds`, and then also switches to the next type of the cycle.
    void BeginCooldownAfterDelay(float seconds);
    void SwitchCreepType();

    static constexpr float never = std::numeric_limits<float>::infinity();

    UnitCreep& creep;
    std::optional<float> cooldownDelay;
    float stopToAttackCD = 0;
    float sinceAttack = never, sinceEffect = never, sinceDash = never;
    int attackLimitPerStopCounter = 0;
    int multiCreepTypeCurrentIndex = 0, multiCreepLoopCount = 0;
    bool aimIndicatorSpawned = false;
    std::vector<engine::Ref<UnitCreep>> supportTgtList, supportSrcList;
};

} // namespace TDCore
