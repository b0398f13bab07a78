/*
 * Runs a trap from its start to its return to the pool. InitTrap resets the state of the last use
 * and either lets the trap stand at once or throws it. OnStep then flies it, looks for units that
 * have newly come within the radius and uses the abilities on them. Hits and elapsed time only set
 * destroyTrap. OnStep reacts to that flag by entering the ending phase, in which it waits for the
 * last hit effect.
 */
#include "game/battle/units/traps/TrapObject.h"

#include "game/battle/board/UnitTower.h"
#include "game/battle/match/GameController.h"
#include "game/battle/perks/AbilityManager.h"
#include "game/battle/units/ActiveUnits.h"
#include "game/battle/units/ObjectPoolManager.h"
#include "game/battle/units/attack/AttackInfo.h"
#include "game/battle/units/databases/TrapObject_DB.h"
#include "game/battle/units/traps/PathSteps.h"
#include "game/battle/units/unit/UnitList.h"
#include "game/battle/waves/Path.h"
#include "game/opponents/CassetteController.h"

#include <algorithm>

namespace TDCore {

static const engine::Registered<TrapObject> registeredTrapObject;

// Returns null after a warning if the name is unknown, so callers have to check the result.
const TrapObject* TrapObject::FindTemplate(const std::string& name) {
    const TrapObject* trap = TrapObject_DB::GetPrefab(name);
    if (trap == nullptr) engine::Log::Warning("There is no trap called {}", name);
    return trap;
}

// ---------------------------------------------------------------- starting

void TrapObject::Reset(const AttackInfo* attack) {
    // A trap from the pool still has the values of its last use. The seed -1 means that no number
    // was given for the throw.
    mpRandomSeed = attack != nullptr ? attack->mpRandomSeed : -1;
    towerSnapshot = {};
    trapAbilities.clear();
    inside.clear();
    currentLifetime = trapJourney = 0;
    unitsHit = 0;
    reachedTarget = destroyTrap = ending = false;
    live = true;
}

void TrapObject::InitTrap(Unit& source, std::span<const int> abilities, bool staticTrap, const AttackInfo* attack) {
    // Must come first, because it clears the snapshot, abilities and flags that are set below.
    Reset(attack);
    source.UpdateStatsCache();
    isPlayer = source.IsPlayer;
    duration = source.Level().modifyTrapDuration ? source.Get(&Stats::trapDuration) : spawnDuration;
    towerSnapshot = TowerSnapshot::Of(source);
    trapAbilities.assign(abilities.begin(), abilities.end());
    if (staticTrap || staticTrapOverride) reachedTarget = true;
    else Throw(source.GetPos());
    visControl.InitVis({&source, duration > 0 ? duration : 5, object, false, {}});
}

// Leaves towerSnapshot empty, so TriggerHit later passes no source to the abilities.
void TrapObject::InitTrap(const Placement& placement) {
    Reset(placement.attack);
    // Reset has already taken the seed from the attack, if there is one.
    if (placement.attack == nullptr) mpRandomSeed = placement.mpRandomSeed;
    isPlayer = placement.isPlayer;
    // Has to be set before Throw, because an override of FindTargetPosition may return it, as
    // NukeTrap does.
    targetPos = placement.target;
    duration = placement.spawnDuration;
    trapAbilities.assign(placement.abilities.begin(), placement.abilities.end());
    if (placement.staticTrap) reachedTarget = true;
    else Throw(Transform().Position());
    visControl.InitVis({nullptr, duration > 0 ? duration : 5, object, false, placement.colour});
}

void TrapObject::Throw(const glm::vec3& thrower) {
    targetPos = FindTargetPosition(thrower);
    // The flight time at the plain speed: 6 units at speed 3 take 2 seconds. Fly uses it to find
    // its place on speedCurve.
    eta = glm::distance(Transform().Position(), targetPos) / speed;
}

glm::vec3 TrapObject::FindTargetPosition(const glm::vec3& thrower) {
    const Path* path = Path::OfSide(isPlayer);
    if (path == nullptr) return thrower;
    const bool given = GameController::IsMultiplayerGame() && mpRandomSeed >= 0; // the same on both devices
    const int number = given ? mpRandomSeed : CassetteController::GetRandom(isPlayer, false).Range(0, 100);
    return PathSteps(path->GetAllWaypointList(), pathStepSize)
        .Choose(thrower, pathStepRandomShift, number)
        .value_or(thrower);
}

// ---------------------------------------------------------------- every step

void TrapObject::OnStep() {
    // ReturnToPool clears this flag, and the next InitTrap sets it again.
    if (!live) return;
    const float seconds = engine::Time::Delta();
    if (ending) {
        if (visControl.HitIsOver()) ReturnToPool();
        return;
    }
    currentLifetime += seconds;
    // The lifetime includes the flight but is checked only after it. With a duration of 2 and a
    // flight of 0.5 seconds, the trap lies on the path for about 1.5 seconds.
    if (!reachedTarget) Fly(seconds);
    else if (duration > 0 && currentLifetime >= duration) destroyTrap = true;
    // Also runs in flight, to keep the list of units inside up to date. A hit in here can set
    // destroyTrap, so the flag is tested again below.
    if (!destroyTrap) DetectEnteringUnits();
    if (destroyTrap) {
        ending = true;
        // A trap that has hit something makes the next one take a fresh copy. One that hit nothing
        // leaves its copy to be shared.
        if (towerSnapshot && unitsHit > 0) TowerSnapshot::Forget(towerSnapshot);
        towerSnapshot = {}; // released now, not when the last hit effect is over
        DestroyTrap();
    } else {
        visControl.UpdateVis(seconds);
    }
}

void TrapObject::Fly(float seconds) {
    const glm::vec3 from = Transform().Position();
    const float distance = glm::distance(from, targetPos);
    // The landing counts from the step after the one that reaches the target. Returning here also
    // keeps an eta of 0, from a throw onto the trap's own position, out of the division below.
    if (distance <= 0.01f) {
        Transform().SetPosition(targetPos);
        reachedTarget = true;
        return;
    }
    trapJourney += seconds;
    // After 1 of 2 seconds, the factor is the curve's value at 0.5. Past the eta it stays at the
    // value for 1.
    const float step = seconds * speed * speedCurve.At(std::clamp(trapJourney / eta, 0.0f, 1.0f));
    Transform().SetPosition(step < distance ? from + (targetPos - from) * (step / distance) : targetPos);
}

void TrapObject::DetectEnteringUnits() {
    UnitList here;
    ActiveUnits::GetUnitsWithinRange(*here, Transform().Position(), radius, TargetGroup::All, isPlayer);
    for (Unit* unit : here) {
        const bool wasInside = std::ranges::any_of(inside, [&](const auto& other) { return other == unit; });
        // Creeps that leave and come back step in again. Creeps that the trap flew over or landed on don't count.
        if (!wasInside && reachedTarget && !destroyTrap) OnEnter(*unit);
    }
    // Replaced only after the loop, which compares with the units of the previous step.
    inside.assign(here.begin(), here.end());
}

// ---------------------------------------------------------------- hitting

void TrapObject::HitUnit(Unit& unit) {
    if (destroyTrap) return;
    // Units that the trap doesn't react to aren't counted, so a boss that is not affected doesn't
    // use up a hit.
    if (TriggerHit(unit)) ++unitsHit;
    if (maxHits > 0 && unitsHit >= maxHits) destroyTrap = true;
}

bool TrapObject::TriggerHit(Unit& unit) {
    if (unit.IsDestroyed() || trapAbilities.empty() || (unit.isBoss && !affectBosses)) return false;
    const glm::vec3 position = unit.GetPos(); // the unit may not survive
    Unit* source = towerSnapshot ? towerSnapshot->Get() : nullptr;
    if (AbilityManager* manager = AbilityManager::Instance().Get())
        for (const int id : trapAbilities)
            if (Ability* ability = manager->Find(id))
                manager->ActivateAbility(*ability, Transform().Position(), source, overrideAOE ? &unit : nullptr,
                                         unit.IsPlayer, EffectDuration());
    // HitUnit counts this hit only after the return, hence the 1. With maxHits 3 and two hits so
    // far, this is the last.
    const bool last = maxHits > 0 && unitsHit + 1 >= maxHits;
    visControl.Hit(position, last);
    return true;
}

// Without a hit, or if no final effect is shown, the trap goes back at once. Otherwise the ending
// phase in OnStep returns it when the effect is over.
void TrapObject::DestroyTrap() {
    if (unitsHit == 0 || !visControl.Hit(Transform().Position(), true)) ReturnToPool();
}

void TrapObject::ReturnToPool() {
    live = false;
    ObjectPoolManager::Unspawn(object);
}

void TrapObject::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("name", name)("radius", radius)("maxHits", maxHits)("spawnDuration", spawnDuration)("affectBosses", affectBosses);
    f("overrideAOE", overrideAOE)("staticTrapOverride", staticTrapOverride)("speed", speed)("speedCurve", speedCurve);
    f("pathStepSize", pathStepSize)("pathStepRandomShift", pathStepRandomShift)("visControl", visControl);
}

} // namespace TDCore
