/*
 * Runs a creep's abilities and makes a boss stop for them. `Step` advances the timers, lets a boss
 * stand or dash, and then calls `Use` if `IsDue` agrees. `Use` acts according to `creepType`,
 * which `SwitchCreepType` moves along the cycle in `multiTypeCreep`. Most abilities block the
 * creep's cooldown until `cooldownDelay` has run out; only then does `Step` start the real
 * cooldown and switch the type. Creeps are reused, so `Reset` must run before a creep plays and
 * `Stop` when it is gone.
 */
#include "game/battle/waves/creeps/CreepAbilities.h"

#include "game/battle/board/TowerManager.h"
#include "game/battle/match/GameController.h"
#include "game/battle/units/ActiveUnits.h"
#include "game/battle/units/stats/Rounding.h"
#include "game/battle/units/unit/UnitList.h"
#include "game/battle/waves/SpawnManager.h"
#include "game/battle/waves/UnitCreep.h"
#include "game/opponents/recordings/CassettePlayer.h"
#include "game/opponents/recordings/CassetteRecorder.h"

namespace TDCore {
namespace {

constexpr float secondsToFirstStop = 3;
constexpr float standAfterShot = 0.5f;
constexpr float dashSpeed = 3;
constexpr float retrySeconds = 0.1f;
constexpr float busy = 100;     // a cooldown that won't run out while the ability lasts
constexpr float stampSpeed = 2; // halves the times for which a boss stands or dashes

// Compares the kind, not the single creep. Effects from two creeps of the same kind can't be told
// apart, which is why `ClearBuffOnTarget` looks for other sources first.
bool ComesFromKind(const StatusEffects::Active& active, const UnitCreep& creep) {
    return active.effect->FromCreep() && active.effect->srcPrefabID == creep.prefabID;
}

} // namespace

CreepValues SubCreeps::ValuesFrom(const UnitCreep& mother) const {
    // Shares are taken from the mother's full values, not from what she has left. With `mulHP` 0.5
    // and 800 full hit points, each young creep gets 400, even if she is almost dead.
    const auto share = [](float factor, float value) { return factor < 0 ? CreepValues::keep : factor * value; };
    CreepValues values{share(mulHP, mother.GetFullHP()), share(mulSH, mother.GetFullSH()),
                       share(mulSpd, mother.GetBaseSpeed()), mother.rscGainOnDestroyed};
    // The values start with the mother's full reward, which a negative factor leaves alone. With
    // 0.5, an amount of 10 becomes 5.
    if (mulRsc >= 0)
        for (int& amount : values.reward) amount = Rounding::HalfToEvenInt(static_cast<float>(amount) * mulRsc);
    return values;
}

void CreepAbilities::Reset() {
    multiCreepTypeCurrentIndex = multiCreepLoopCount = attackLimitPerStopCounter = bossAbilityCount = 0;
    // A finished cycle has left `Default` here, so the first type must be restored along with the
    // counters.
    if (!multiTypeCreep.empty()) creepType = multiTypeCreep.front();
    // A delay left over from the last life would overwrite the cooldown and skip a type.
    cooldownDelay.reset();
    stopToAttackCD = secondsToFirstStop;
    sinceAttack = sinceEffect = sinceDash = never;
    aimIndicatorSpawned = false;
    creep.attackTarget = nullptr;
    creep.allAttackTargets.clear();
    creep.turret.aimed = false;
    creep.aimCD = 0;
}

void CreepAbilities::Stop() {
    // Links are stored on both creeps, so both sides must be undone. `ClearBuffOnTarget` changes
    // the target's source list, not the list that this loop goes through.
    for (const auto& target : supportTgtList)
        if (target) ClearBuffOnTarget(*target);
    supportTgtList.clear();
    for (const auto& source : supportSrcList) // otherwise, they might not support the creep when it is reused
        if (source) std::erase(source->abilities.supportTgtList, &creep);
    supportSrcList.clear();
}

void CreepAbilities::Step(float seconds) {
    stopToAttackCD -= seconds;
    // A timer at `never` is infinite and stays so, whatever is added. An action that hasn't
    // happened yet thus never counts as recent.
    for (float* since : {&sinceAttack, &sinceEffect, &sinceDash}) *since += stampSpeed * seconds;
    // The delay and the cooldown add up. With a delay of 2 seconds and a cooldown of 5, the next
    // ability is due after about 7.
    if (cooldownDelay && (*cooldownDelay -= seconds) <= 0) {
        cooldownDelay.reset();
        creep.cooldown = creep.GetCooldown();
        SwitchCreepType();
    }
    if (creep.isBoss) StopAndAim();
    // `IsDue` may use up ammunition, so it must come after the check for stuns and be called just
    // once in a step.
    if (!creep.IsStunned() && IsDue()) Use();
}

// ---------------------------------------------------------------- stopping

void CreepAbilities::StopAndAim() {
    if (stopToAttack) {
        // With a `stopToAttackCooldown` of 2, this holds for 1 second after an area attack or a
        // spawn, because `sinceEffect` runs twice as fast.
        const bool casts = (creep.IsAOE() || creep.IsSpawner()) && sinceEffect < stopToAttackCooldown;
        const bool stands = (creep.attackTarget && !IsOnAttackCD()) || sinceAttack < standAfterShot || casts;
        creep.speedMultiplier = stands ? 0 : 1;
        if (stands && creep.attackTarget && !aimIndicatorSpawned) MarkTarget();
    }
    // Overrides the stop above. This is also what ends a dash, so the type must stay `Dasher`
    // until then. It does, because the type changes after a full cooldown, while the dash lasts
    // half of one.
    if (creepType == CreepType::Dasher) creep.speedMultiplier = sinceDash < creep.GetCooldown() ? dashSpeed : 1;
    if (!creep.attackTarget && creep.speedMultiplier != 0 && creep.turret.IsShifted())
        creep.StartRoutine(creep.turret.ResetAim());
}

void CreepAbilities::MarkTarget() {
    aimIndicator.Spawn(creep.attackTarget->GetPos());
    aimIndicatorSpawned = true;
    // The first entry may be missing or gone. `attackTarget` is set whenever this is called, so it
    // can stand in.
    const bool hasFirst = !creep.allAttackTargets.empty() && creep.allAttackTargets.front();
    creep.attackTargetNode = (hasFirst ? creep.allAttackTargets.front() : creep.attackTarget)->GetNodeID();
}

void CreepAbilities::CountAttack() {
    sinceAttack = 0;
    // With a limit of 3, the third attack ends the stop: the targets are dropped and the boss
    // walks until `stopToAttackCD` has run out. With a limit of 0, no number of attacks ends a
    // stop.
    if (++attackLimitPerStopCounter >= attackLimitPerStop && attackLimitPerStop > 0) {
        creep.attackTarget = nullptr;
        creep.allAttackTargets.clear();
        creep.attackTargetNode = -1;
        attackLimitPerStopCounter = 0;
        stopToAttackCD = stopToAttackCooldown;
        aimIndicatorSpawned = false;
    }
    // Switches after each attack, not after each stop, so a `Turret` entry in the cycle lasts for
    // one shot.
    SwitchCreepType();
    if (creep.isBoss) ++bossAbilityCount;
}

// ---------------------------------------------------------------- abilities

bool CreepAbilities::IsDue() {
    // The first cast waits for `initialSkillCast` instead of the cooldown and needs no ammunition.
    // The flag is cleared in the step that returns true, so this happens once.
    if (creep.hasInitialSkillCast) {
        creep.hasInitialSkillCast = creep.initialSkillCast > 0;
        return !creep.hasInitialSkillCast;
    }
    if (creep.cooldown > 0 || creep.IsTurret()) return false; // turrets shoot and use ammunition as towers do
    if (!creep.Level().useAmmo) return true;
    if (creep.remainingAmmo <= 0) return false;
    --creep.remainingAmmo;
    return true;
}

/// Support and Rest switch to the creep's next type immediately. If that type is handled further down in this function,
/// it acts in the same step.
void CreepAbilities::Use() {
    if (creepType == CreepType::AOE) AttackArea();
    if (creepType == CreepType::Support) Support();
    if (creepType == CreepType::Spawner) Spawn();
    if (creepType == CreepType::Dasher) {
        sinceDash = 0;
        // The type's own cooldown is the delay here, and it follows once more afterwards. With 4
        // seconds, the creep dashes for 2 and can act again after about 8.
        BeginCooldownAfterDelay(creep.GetCooldown());
        creep.animations.TileAnimationTrigger("Dash");
        onUsed(CreepType::Dasher);
    }
    if (creepType == CreepType::Rest) {
        creep.cooldown = creep.GetCooldown();
        SwitchCreepType();
    }
    if (creepType == CreepType::SelfHeal) Heal();
}

void CreepAbilities::AttackArea() {
    UnitList towers, hit;
    TowerManager::GetTowersWithinRange(*towers, creep.GetPos(), creep.Get(&Stats::attackRange), creep.IsPlayer);
    if (towers.empty()) {
        // Nothing was hit, so the type stays the same and the creep soon looks again.
        creep.cooldown = retrySeconds;
        return;
    }
    const int inRange = static_cast<int>(towers->size());
    // A fixed number goes before a fraction. With 10 towers in range, a fraction of 0.5 gives 5.
    // With 3 towers and 0.1, the share of 0.3 is raised to 1, so an attack aims at one tower at
    // least. A fraction of 1 or more takes all.
    int left = inRange;
    if (creep.AOEspecifiedNumber > 0) left = std::min(creep.AOEspecifiedNumber, inRange);
    else if (creep.AOEfraction < 1)
        left = std::max(Rounding::HalfToEvenInt(creep.AOEfraction * static_cast<float>(inRange)), 1);

    const auto suffers = [&](const Unit& tower) {
        return std::ranges::any_of(tower.effects.allEffectList, [&](auto& each) { return ComesFromKind(each, creep); });
    };
    for (Unit* tower : towers) {
        // Skipped towers don't count towards `left`, so the attack goes on to the next ones in
        // range.
        if (AOEuniqueOnly && (!tower->object->IsActive() || suffers(*tower))) continue;
        if (left-- == 0) break;
        if (creep.isBoss && creep.IsPlayer)
            CassetteRecorder::RecordAction("Boss target node:" + std::to_string(tower->GetNodeID()));
        const bool replays = creep.isBoss && CassettePlayer::IsReplaying(creep.IsPlayer);
        // In a replay, the recorded targets replace those found here. The towers in range still
        // decide how many are taken from the recording.
        Unit* target = replays ? CassettePlayer::DequeueNextBossTarget() : tower;
        if (target == nullptr) continue;
        target->ApplyAttack(*AttackInfo::FromUnit(creep, *target, false));
        hit->push_back(target);
    }

    sinceEffect = 0;
    BeginCooldownAfterDelay(stopToAttackCooldown);
    if (creep.isBoss) bossAbilityCount += inRange;
    creep.animations.TileAnimationTrigger("Attack");
    onUsed(CreepType::AOE);
    // Must stay last. `ShuffleBossScript` removes and rebuilds towers in response, so the pointers
    // in `towers` and `hit` may no longer be valid after this.
    OnCreepAOEFunction(*hit);
}

void CreepAbilities::Support() {
    const float range = creep.Get(&Stats::attackRange);
    // Drops links to creeps that are gone or out of range before new ones are made. The effects
    // have no end of their own, so a creep that walks away would otherwise keep them.
    std::erase_if(supportTgtList, [&](const engine::Ref<UnitCreep>& target) {
        if (target && glm::distance(creep.GetPos(), target->GetPos()) <= range) return false;
        if (target) ClearBuffOnTarget(*target);
        return true;
    });

    UnitList near;
    ActiveUnits::GetUnitsWithinRange(*near, creep, range, TargetGroup::All);
    for (Unit* unit : near) {
        UnitCreep& other = *unit->GetCreep();
        // Creeps that are supporters at this moment get nothing, so supporters don't strengthen
        // each other.
        if (&other == &creep || other.abilities.creepType == CreepType::Support) continue;
        if (std::ranges::any_of(supportTgtList, [&](const auto& linked) { return linked == &other; })) continue;
        for (const EffectPtr& effect : creep.GetEffectOnHit()) other.effects.ApplyEffect(effect, {.duration = never});
        other.abilities.supportSrcList.emplace_back(&creep);
        supportTgtList.emplace_back(&other);
    }
    // Short, so that the links follow the creeps as they move, about ten times a second if the
    // type stays `Support`.
    creep.cooldown = retrySeconds;
    SwitchCreepType();
}

void CreepAbilities::ClearBuffOnTarget(UnitCreep& target) {
    auto& sources = target.abilities.supportSrcList;
    // The creep must leave the list before the search below, or it would find itself. If two
    // supporters of one kind share a target, the effects stay when the first goes and end with the
    // second. The caller removes the target from `supportTgtList`.
    std::erase(sources, &creep);
    if (std::ranges::any_of(sources, [&](const auto& other) { return other && other->prefabID == creep.prefabID; }))
        return;
    for (StatusEffects::Active& active : target.effects.allEffectList)
        if (ComesFromKind(active, creep)) active.durationRemain = 0;
}

void CreepAbilities::Spawn() {
    if (!spawner.prefab || spawner.count <= 0) return;
    SpawnAll(spawner, true);
    if (creep.isBoss) bossAbilityCount += spawner.count;
    sinceEffect = 0;
    BeginCooldownAfterDelay(creep.GetCooldown());
    onUsed(CreepType::Spawner);
}

void CreepAbilities::ReleaseSubCreeps() {
    if (spawnOnDestroyed.prefab) SpawnAll(spawnOnDestroyed, creep.IsSpawner());
}

void CreepAbilities::SpawnAll(const SubCreeps& young, bool atPortal) {
    // Creeps are created on the master alone. A guest leaves here, but `Spawn` still goes on to
    // its cooldown and `onUsed`.
    if (!creep.path || !SpawnManager::Available() || !GameController::IsMasterClient()) return;
    const CreepValues values = young.ValuesFrom(creep);
    CreepFactory& factory = SpawnManager::Instance()->factory;
    for (int i = 0; i < young.count; ++i) {
        if (atPortal) factory.Spawn(*young.prefab.Get(), values, creep.waveIdx, *creep.path);
        else factory.SpawnBeside(creep, *young.prefab.Get(), values);
    }
}

void CreepAbilities::Heal() {
    const float full = creep.GetFullHP();
    // With 1000 full hit points, 20 percent and a `healValue` of 50, a creep at 700 rises to 950,
    // and one at 800 stops at 1000. The check keeps hit points above the full value from being
    // cut.
    if (creep.hp < full) creep.hp = std::min(creep.hp + healPercentage / 100 * full + healValue, full);
    BeginCooldownAfterDelay(creep.GetCooldown());
    creep.animations.TileAnimationTrigger("Heal");
    onUsed(CreepType::SelfHeal);
}

// ---------------------------------------------------------------- cycles

void CreepAbilities::BeginCooldownAfterDelay(float seconds) {
    // Keeps `IsDue` false until `Step` sets the real cooldown.
    creep.cooldown = busy;
    cooldownDelay = seconds;
}

void CreepAbilities::SwitchCreepType() {
    // After the last loop, this keeps the creep at `Default` until `Reset`. With 0 loops, it
    // returns at once and the first type stays.
    if (multiTypeCreep.empty() || multiCreepLoopCount >= MultiCreepTypeLoops) return;
    // With the types AOE and Rest and 2 loops, the creep goes through AOE, Rest, AOE, Rest and
    // then `Default`.
    if (++multiCreepTypeCurrentIndex == std::ssize(multiTypeCreep)) {
        multiCreepTypeCurrentIndex = 0;
        ++multiCreepLoopCount;
    }
    creepType =
        multiCreepLoopCount < MultiCreepTypeLoops ? multiTypeCreep[multiCreepTypeCurrentIndex] : CreepType::Default;
}

void SubCreeps::Describe(engine::Fields& f) {
    f("prefab", prefab)("count", count)("mulHP", mulHP)("mulSH", mulSH)("mulSpd", mulSpd)("mulRsc", mulRsc);
}

void CreepAbilities::Describe(engine::Fields& f) {
    f("creepType", creepType)("multiTypeCreep", multiTypeCreep)("MultiCreepTypeLoops", MultiCreepTypeLoops);
    f("stopToAttack", stopToAttack)("attackLimitPerStop", attackLimitPerStop);
    f("stopToAttackCooldown", stopToAttackCooldown)("aimIndicator", aimIndicator)("AOEuniqueOnly", AOEuniqueOnly);
    f("healPercentage", healPercentage)("healValue", healValue);
    f("spawner", spawner)("spawnOnDestroyed", spawnOnDestroyed);
}

} // namespace TDCore
