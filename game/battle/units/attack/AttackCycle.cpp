/*
 * Runs a unit's attacks from the decision to shoot to the last shot. Attack checks cooldown, ammo
 * and targets, AttackTarget draws random numbers and builds the attack, and Shoot starts a
 * sequence that Advance works off, one shoot point at a time. In multiplayer, ricochets and some
 * attacks on a node go out as remote calls and fire when the call arrives. Begin must run first,
 * as it sets up the shoot points and behaviours. Behaviours can destroy the unit, after which its
 * sequences must not be touched.
 */
#include "game/battle/units/attack/AttackCycle.h"

#include "engine/core/Log.h"
#include "game/battle/match/GameController.h"
#include "game/battle/units/ObjectPoolManager.h"
#include "game/battle/units/onhit/OnHitBehaviour.h"
#include "game/battle/units/shots/ShootObject.h"
#include "game/battle/units/traps/TrapObject.h"
#include "game/battle/units/unit/Unit.h"
#include "game/multiplayer/RemoteCalls.h"
#include "game/opponents/CassetteController.h"

#include <algorithm>

namespace TDCore {

constexpr int highestAttackCount = 1'000'000'000; // limits what another device can send

static void OnShootTargetPos(Unit& unit, int node, int number, int attackCount) {
    unit.attacks.ShootTargetPosRPC(node, number, attackCount);
}
static void OnFireRicochet(Unit& unit, Unit* target, Unit* origin, int number, int attackCount) {
    unit.attacks.FireRicochetRPC(target, origin, number, attackCount);
}
static const RemoteCall<&OnShootTargetPos> shootTargetPos{"ShootTargetPosRPC", From::Master};
static const RemoteCall<&OnFireRicochet> fireRicochet{"FireRicochetRPC", From::Master};

void AttackCycle::Begin() {
    std::erase_if(shootPoint, [](const auto& point) { return !point; });
    // From here on the list has at least one entry, which FireTrap relies on when it takes the
    // first.
    if (shootPoint.empty()) shootPoint.emplace_back(unit.object);
    onHitBehaviours.clear();
    for (OnHitBehaviour* behaviour : unit.object->GetComponents<OnHitBehaviour>())
        onHitBehaviours.emplace_back(behaviour);
    unit.attacksNeedSteps = unit.IsTower() || !onHitBehaviours.empty();
}

void AttackCycle::UpdateSwitchedBehaviour(int attackNumber) {
    const int interval = unit.Level().switchInterval;
    // With a switchInterval of 3, attacks 3, 6 and 9 are switched. Testing for at least 1 first
    // also prevents a division by zero.
    const bool switched = unit.forceSwitchBehaviour || (interval >= 1 && attackNumber % interval == 0);
    if (switched == unit.switchedBehaviour) return;
    unit.switchedBehaviour = switched;
    unit.UpdateStatsCache();
}

void AttackCycle::UseAmmo() {
    ++unit.attackCount;
    if (unit.Level().useAmmo) unit.UpdateRemainingAmmo(unit.remainingAmmo - 1);
}

void AttackCycle::Attack() {
    if (unit.cooldown > 0 || (unit.Level().useAmmo && unit.remainingAmmo < 1)) return;
    // The coming attack isn't counted yet, hence the 1. The stats have to fit it before
    // AttackTarget uses them.
    if (!unit.IsCreep()) UpdateSwitchedBehaviour(unit.attackCount + 1);
    // The flag allows one fresh scan per attack: it stays set through calls that find no target,
    // until AttackTarget clears it.
    if (resetTargetOnAttack && !targetReset) {
        targetReset = true;
        unit.attackTarget = nullptr;
        unit.allAttackTargets.clear();
        unit.attackTargetNode = -1;
        unit.ScanForTarget();
    }

    if (unit.IsCreep()) {
        // A boss without a target still shoots at the node that it has marked.
        if (unit.attackTarget ? !unit.turret.aimed : !(unit.isBoss && unit.SkipTargetScan())) return;
        AttackTarget(true);
        unit.CreepAttackCount();
        return;
    }
    if (unit.allAttackTargets.empty()) return;
    // One attack costs one ammo however many targets it has, so AttackTarget is told not to count
    // again.
    UseAmmo();
    for (std::size_t i = 0; i < unit.allAttackTargets.size(); ++i) {
        if (!unit.allAttackTargets[i] || unit.allAttackTargets[i]->IsDestroyed()) continue;
        unit.attackTarget = unit.allAttackTargets[i];
        AttackTarget(false);
    }
}

void AttackCycle::AttackTarget(bool trackCount) {
    Unit* target = unit.attackTarget.Get();
    const int node = unit.attackTargetNode;
    if (target == nullptr && node < 0) return;
    if (trackCount) UseAmmo();
    targetReset = false;
    // Set before the early return below, so that an attack sent as a remote call starts the
    // cooldown too.
    unit.cooldown = unit.GetCooldown();

    engine::Random& random = CassetteController::GetRandom(unit.IsPlayer, target != nullptr && target->isBoss);
    AttackInfo::Given given;
    if (GameController::IsMultiplayerGame() && GameController::IsMasterClient()) {
        given.attackNumber = random.Range(0, 100);
        given.critNumber = static_cast<float>(random.NextDouble());
        if (target == nullptr && !unit.IsBasic()) // the call also reaches this device, which shoots then
            return shootTargetPos.ToAll(unit, node, given.attackNumber, unit.attackCount);
        if (target == nullptr) given.attackNumber = -1;
    } else {
        // Drawn even where the number is then dropped, so the generator moves on either way.
        // Drawing only under the condition would change the numbers that later attacks get.
        const auto drawn = static_cast<float>(random.NextDouble());
        if (GameController::IsMasterClient()) given.critNumber = drawn;
    }
    Shoot(target != nullptr ? AttackInfo::FromUnit(unit, *target, true, given)
                            : AttackInfo::Deferred(unit, true, given));
}

// ---------------------------------------------------------------- the shots of an attack

void AttackCycle::Shoot(AttackPtr attack) {
    if (unit.mergeAttackPending && unit.mergeAttackShotProcessed) {
        engine::Log::Warning("Not firing nuke; mergeAttackShotProcessed is true");
        return;
    }
    if (Unit* target = unit.attackTarget.Get()) {
        for (const auto& behaviour : onHitBehaviours)
            if (behaviour) behaviour->OnShoot(unit, *target, *attack);
        unit.OnShotFired(*attack, *target);
    }
    if (unit.mergeAttackPending) unit.mergeAttackShotProcessed = true;
    unit.animations.Play(UnitAnimation::Attack);

    // The node is copied because ShootTargetPosRPC resets the unit's own as soon as Shoot returns,
    // while later shoot points still need it.
    Sequence sequence{std::move(attack), unit.attackTargetNode, unit.animations.AttackDelay()};
    if (sequence.wait <= 0 && Continue(sequence)) return;
    sequences.push_back(std::move(sequence));
    unit.attacksNeedSteps = true;
}

void AttackCycle::Advance(float seconds) {
    for (const auto& behaviour : onHitBehaviours)
        if (behaviour) behaviour->OnStep();
    for (std::size_t i = 0; i < sequences.size();) {
        // The wait may run below zero, and the spacing is added to what is left, so lateness
        // doesn't build up. With a spacing of 0.1, a point that fires at -0.02 is followed by a
        // wait of 0.08.
        sequences[i].wait -= seconds;
        const bool over = sequences[i].wait <= 0 && Continue(sequences[i]);
        if (unit.IsDestroyed()) return;
        if (over) sequences.erase(sequences.begin() + static_cast<std::ptrdiff_t>(i));
        else ++i;
    }
}

// Handles one shoot point per call and returns true when the sequence is over. PostShot belongs to
// the previous point, so one more call is needed than there are points: with 2 points, the first
// call fires, the second runs PostShot and fires, the third runs PostShot and ends.
bool AttackCycle::Continue(Sequence& sequence) {
    if (sequence.nextPoint == 0) {
        UpdateSwitchedBehaviour(unit.attackCount);
    } else {
        for (const auto& behaviour : onHitBehaviours)
            if (behaviour) behaviour->PostShot();
        if (unit.IsDestroyed()) return false; // a behaviour has destroyed the unit, and this sequence with it
    }
    if (sequence.nextPoint >= shootPoint.size()) {
        // Cleared at the end, so that a forced switch holds for the whole sequence.
        unit.forceSwitchBehaviour = false;
        return true;
    }
    // nextPoint moves on before the comparison below: with 3 points, it is 3 when the last one
    // fires.
    const auto& point = shootPoint[sequence.nextPoint++];
    if (point) FireFrom(sequence, *point, sequence.nextPoint == shootPoint.size());
    sequence.wait += shootPointSpacing;
    return false;
}

// Shots at a target get the attack itself just from the last point, and merely the target from
// earlier ones. Shots at a node get the attack from each point, because there is no target to
// pass.
void AttackCycle::FireFrom(const Sequence& sequence, engine::SceneObject& point, bool carriesAttack) {
    AttackInfo& attack = *sequence.attack;
    if (unit.IsTrapTower() && unit.switchedBehaviour && unit.Level().useTrapAbility && unit.attackTarget)
        return FireTrap(attack);
    ShootObject* shot = SpawnShot(attack, point.transform.Position());
    if (shot == nullptr) return;
    if (unit.isBoss) engine::Log::Warning("Boss is shooting {}", shot->object->name);
    const bool atNode = sequence.node >= 0 && !attack.tgtUnit;
    if (atNode) shot->InitAltShoot(sequence.attack, &point, onHitBehaviours, sequence.node);
    else if (carriesAttack) shot->InitShoot(sequence.attack, &point, onHitBehaviours, sequence.node);
    else shot->InitShoot(attack.tgtUnit.Get(), &point, onHitBehaviours, sequence.node);
}

// The first status effect with a shot of its own wins, then the unique shot, then the critical
// one, then the unit's normal one.
const ShootObject* AttackCycle::GetDesiredShootObject(const AttackInfo& attack) const {
    for (const StatusEffects::Active& active : unit.effects.allEffectList)
        if (const ShootObject* shot = active.effect->GetOverrideShootObject(attack)) return shot;
    if (unit.showUniqueShootObject && unit.uniqueShootObject) return unit.uniqueShootObject.Get();
    if (unit.showCritShootObject && unit.critShootObject) return unit.critShootObject.Get();
    return unit.shootObject.Get();
}

ShootObject* AttackCycle::SpawnShot(const AttackInfo& attack, const glm::vec3& from) {
    const ShootObject* wanted = GetDesiredShootObject(attack);
    if (wanted == nullptr) return nullptr;
    auto* shot = ObjectPoolManager::Spawn(*wanted->object, from)->GetComponent<ShootObject>();
    unit.aimCD = shot->aimCooldown;
    return shot;
}

// ---------------------------------------------------------------- traps and ricochets

void AttackCycle::FireTrap(const AttackInfo& attack) {
    const TrapObject* wanted = nullptr;
    for (const StatusEffects::Active& active : unit.effects.allEffectList)
        if ((wanted = active.effect->GetOverrideTrapObject()) != nullptr) break;
    const Stats& level = unit.Level();
    // An effect's trap goes with the special abilities, the unit's own with the switch abilities.
    // The list must therefore be chosen before wanted falls back to the unit's trap.
    const std::vector<int>& abilities = wanted != nullptr ? level.specialAbilityIDList : level.switchAbilityIDList;
    if (!unit.trapObject) return;
    if (wanted == nullptr) wanted = unit.trapObject.Get();
    auto* trap = ObjectPoolManager::Spawn(*wanted->object, shootPoint.front()->transform.Position());
    trap->GetComponent<TrapObject>()->InitTrap(unit, abilities, false, &attack);
}

void AttackCycle::MergeSpawnTrap() { FireTrap(*AttackInfo::Deferred(unit, true, {})); }

void AttackCycle::FireRicochet(const AttackPtr& attack, engine::SceneObject& from) {
    ShootObject* shot = SpawnShot(*attack, from.transform.Position());
    if (shot == nullptr) return;
    static std::vector<engine::Ref<OnHitBehaviour>> travelling;
    travelling.clear();
    std::ranges::copy_if(onHitBehaviours, std::back_inserter(travelling),
                         [](const auto& behaviour) { return behaviour && behaviour->ApplyToRicochet(); });
    if (unit.attackTargetNode >= 0 && !unit.attackTarget)
        shot->InitAltShoot(attack, &from, travelling, unit.attackTargetNode);
    else shot->InitShoot(attack, &from, travelling, unit.attackTargetNode);
}

// The number is drawn once and sent along, so that each device builds the ricochet from the same
// one. The shot itself starts in FireRicochetRPC.
void AttackCycle::FireRicochetOnline(Unit& target, Unit& origin) {
    const int number = CassetteController::GetRandom(unit.IsPlayer, target.isBoss).Range(0, 100);
    fireRicochet.ToAllViaServer(unit, &target, &origin, number, unit.attackCount);
}

void AttackCycle::FireRicochetRPC(Unit* target, Unit* origin, int randomSeed, int rpcAttackCount) {
    // The sender's count replaces the local one even if no ricochet follows, since the count
    // decides which attacks are switched.
    unit.attackCount = std::clamp(rpcAttackCount, 0, highestAttackCount);
    if (!unit.IsTower() || target == nullptr || origin == nullptr) return;
    FireRicochet(AttackInfo::FromUnit(unit, *target, true, {randomSeed}), *origin->object);
}

// A negative node fires nothing, but the count is still taken over and the unit's aim cleared.
void AttackCycle::ShootTargetPosRPC(int targetNode, int randomSeed, int rpcAttackCount) {
    unit.attackCount = std::clamp(rpcAttackCount, 0, highestAttackCount);
    if (targetNode >= 0) {
        unit.attackTargetNode = targetNode; // the shots that start now copy it
        Shoot(AttackInfo::Deferred(unit, true, {randomSeed}));
    }
    unit.attackTarget = nullptr;
    unit.attackTargetNode = -1;
}

void AttackCycle::Describe(engine::Fields& f) {
    f("shootPoint", shootPoint)("shootPointSpacing", shootPointSpacing)("resetTargetOnAttack", resetTargetOnAttack);
}

} // namespace TDCore
