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
    Default, ///< Nothing.
    Turret,  ///< Shoots at a tower.
    AOE,     ///< Hits several towers around it.
    Support, ///< Gives its effects to the creeps around it.
    Spawner,
    Dasher,
    SelfHeal,
    Rest, ///< A pause in a cycle.
};

/// Creeps that come from another one. Their numbers are these shares of the mother's; below 0 those of their own kind,
/// and for the reward the mother's.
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
    std::vector<CreepType> multiTypeCreep; ///< It goes through these in turn,
    int MultiCreepTypeLoops = 0;           ///< so many times, and then only walks.

    bool stopToAttack = false;
    int attackLimitPerStop = 3;
    float stopToAttackCooldown = 2; ///< Seconds between stops, and after an area attack.
    bool AOEuniqueOnly = false;     ///< Spares towers that still suffer from a creep of its kind.
    float healPercentage = 0, healValue = 0;
    SubCreeps spawner;          ///< They come out of the portal while it walks.
    SubCreeps spawnOnDestroyed; ///< They go on from where it dies.
    VisualObject aimIndicator;

    int bossAbilityCount = 0; ///< How much harm it did, for the player's statistics.
    /// After an area attack: whom it hit.
    engine::Event<const std::vector<Unit*>&> OnCreepAOEFunction;
    /// It has used an ability that is worth showing.
    engine::Event<CreepType> onUsed;

    void Reset(); ///< For a new life.
    void Step(float seconds);
    void Stop(); ///< Its life is over.
    void ReleaseSubCreeps();

    bool IsAiming() const { return aimIndicatorSpawned; }
    bool IsOnAttackCD() const { return stopToAttack && stopToAttackCD > 0; }
    /// After each shot of a turret.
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
    /// Holds the cooldown back for this long; then it begins, and the next type of the cycle with it.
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
