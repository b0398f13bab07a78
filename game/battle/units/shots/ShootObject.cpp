/*
 * Moves a shot from its start to its strike and delivers the attack there. The `InitShoot` and
 * `InitAltShoot` methods store the attack and end in `Begin`, which resets the flight. `OnStep`
 * then advances it by type until `Strike` runs the behaviours, applies the damage and shows the
 * hit. The shot returns to the pool at once if there is no hit effect, otherwise after it. Any
 * state that is left over would reach the next user of the pooled object, so `OnDisable` clears
 * it.
 */
#include "game/battle/units/shots/ShootObject.h"

#include "engine/core/Random.h"
#include "engine/drawing/Audience.h"
#include "engine/world/LineRenderer.h"
#include "game/battle/board/TowerManager.h"
#include "game/battle/board/UnitTower.h"
#include "game/battle/looks/AudioBridge.h"
#include "game/battle/units/ObjectPoolManager.h"
#include "game/battle/units/databases/ShootObject_DB.h"
#include "game/battle/units/onhit/OnHitBehaviour.h"
#include "game/battle/units/shots/ShotCrowd.h"
#include "game/core/NbGameManager.h"

#include <algorithm>

namespace TDCore {
namespace {

const engine::Registered<ShootObject> registeredShootObject;

constexpr float radiusOfPlace = 0.1f; ///< The radius of a target that is a place instead of a unit.
constexpr std::size_t maxBoltPoints = 256;
constexpr float minBoltStep = 0.01f;

glm::vec3 Unit01(const glm::vec3& direction) {
    const float length = glm::length(direction);
    return length > 0.00001f ? direction / length : glm::vec3(0);
}

} // namespace

const ShootObject* ShootObject::FindTemplate(const std::string& name) {
    const ShootObject* shot = ShootObject_DB::GetPrefab(name);
    if (shot == nullptr) engine::Log::Warning("There is no shot called {}", name);
    return shot;
}

// Null if the shot has no attack or the attacker is gone. Callers must check it, as a shot can
// outlive its attacker.
Unit* ShootObject::Source() const { return attackInfo ? attackInfo->srcUnit.Get() : nullptr; }

// ---------------------------------------------------------------- starting

void ShootObject::OnDisable() {
    Stepped::OnDisable();
    // The pool will reuse this shot, which mustn't deliver its last attack again.
    tgtUnit = nullptr;
    tgtNode = -1;
    attackInfo = nullptr;
    onHitBehaviours.clear();
    shootPoint = nullptr;
    flying = ridesOnPoint = isShootObjectAOE = false;
}

void ShootObject::InitShoot(const AttackPtr& attack, engine::SceneObject* point, Behaviours behaviours, int node) {
    // The target may have gone since the attack was made. The shot then returns to the pool
    // without a sound.
    if (!attack->tgtUnit) return ReturnToPool();
    attackInfo = attack;
    InitShoot(attack->tgtUnit.Get(), point, behaviours, node);
    if (!shootSound.empty()) AudioBridge::PlaySound(shootSound);
}

// Doesn't touch `attackInfo`. If no overload has set it, it is still null from `OnDisable`, and
// `Strike` delivers nothing. The behaviours are copied, because the span only views the caller's
// list.
void ShootObject::InitShoot(Unit* target, engine::SceneObject* point, Behaviours behaviours, int node) {
    onHitBehaviours.assign(behaviours.begin(), behaviours.end());
    shootPoint = point;
    Begin(target, node);
}

void ShootObject::InitAltShoot(const AttackPtr& attack, engine::SceneObject* point, Behaviours behaviours, int node) {
    attackInfo = attack;
    // This must be set before `InitShoot`: without a target unit, `Begin` keeps `targetPos` and
    // measures the distance to it.
    targetPos = TowerManager::GetNodePosition(attack->isPlayer, node);
    InitShoot(nullptr, point, behaviours, node);
    if (!shootSound.empty()) AudioBridge::PlaySound(shootSound);
}

void ShootObject::Begin(Unit* target, int node) {
    tgtNode = node;
    tgtUnit = target;
    if (target != nullptr) {
        tgtRadius = target->unitRadius;
        targetPos = target->GetTargetPoint();
    }
    flying = true;
    flightTime = 0;
    ridesOnPoint = attachToShootPoint || type == Type::Beam || type == Type::Lightning;

    const float distance = glm::distance(Transform().Position(), targetPos);
    if (type == Type::Projectile) {
        // A distance of 5 at speed 10 gives 0.5 seconds. `Fly` lowers the arc over this time, and
        // the visuals use it as their duration.
        eta = distance / speed;
        effElevation = ArcHeight(distance);
    }
    if (type == Type::Effect) Transform().LookAt(targetPos);
    if (type == Type::Lightning) zapTimer = timeOfZap;
    drawnSize = engine::Audience::IsThere() ? ShotCrowd::Add() : 1;
    const float seconds = type == Type::Projectile ? eta : effectDuration;
    // For a shot along the path, this moves the object to the first waypoint, so the start effect
    // below appears there.
    visControl.InitVis({Source(), seconds, object, isShootObjectAOE, {}, drawnSize});
    effectShoot.Spawn(Transform().Position(), Transform().Rotation());
}

// ---------------------------------------------------------------- flying

void ShootObject::OnStep() {
    // The shot has struck, but its hit effect is part of it. It stays out of the pool until the
    // effect is over.
    if (!flying) {
        if (visControl.HitIsOver()) ReturnToPool();
        return;
    }
    const float seconds = engine::Time::Delta();
    // If the target dies first, a projectile may end here with a mark, depending on the settings.
    // Other shots go on to the last known `targetPos`.
    if (tgtUnit && tgtUnit->IsDestroyed()) {
        tgtUnit = nullptr;
        if (type == Type::Projectile && NbGameManager::settings.visualizeDeadshots) {
            visControl.FlagDeadshot(Transform().Position());
            return ReturnToPool();
        }
    }
    flightTime += seconds;
    // This comes before the return below, because it also moves the shots that travel along the
    // path.
    visControl.UpdateVis(seconds);
    // A shot whose attacker is its own target is only for show (see `AttackInfo::ForShow`). It hits nothing.
    if (attackInfo && attackInfo->srcUnit && attackInfo->srcUnit == attackInfo->tgtUnit) return;

    if (tgtUnit) targetPos = tgtUnit->GetTargetPoint();
    else tgtRadius = radiusOfPlace;
    if (ridesOnPoint && shootPoint) Transform().SetPosition(shootPoint->transform.Position());
    switch (type) {
    case Type::Projectile: return Fly(seconds);
    case Type::Beam: return Shine();
    case Type::Lightning: return Zap(seconds);
    case Type::Effect:
        if (flightTime > effectDuration) Strike(TargetSurface());
    }
}

void ShootObject::PrefetchFields() const {
    // Covers the front fields of the class, from `tgtUnit` to `speed`. A field that `OnStep` needs
    // often belongs between them.
    Prefetch(tgtUnit, speed);
    visControl.Prefetch();
}

void ShootObject::PrefetchPointees() const {
    engine::ObjectMemory::Prefetch(object);
    if (attackInfo) engine::ObjectMemory::Prefetch(&attackInfo->srcUnit);
}

// With an elevation of 2 and a falloff range of 1, the height is 0 up to a distance of 0.5, 1 at
// 1, and the full 2 from 1.5 on.
float ShootObject::ArcHeight(float distance) const {
    return elevation * std::clamp((distance - 0.5f * falloffRange) / falloffRange, 0.0f, 1.0f);
}

float ShootObject::GetElevationAngle(const glm::vec3& from, const glm::vec3& to) const {
    const float distance = glm::distance(from, to);
    // With those values, a distance of 1 has an arc of 1 and thus gives -45 degrees.
    return type == Type::Projectile ? -glm::degrees(std::atan2(ArcHeight(distance), distance)) : 0;
}

void ShootObject::Fly(float seconds) {
    // The point that the shot aims at sinks to the target over the expected time. This makes the arc.
    const float arc = effElevation * (1 - std::min(flightTime / eta, 1.0f));
    const glm::vec3 aim = targetPos + glm::vec3(0, arc, 0), from = Transform().Position();
    const float distance = glm::distance(from, aim);
    if (engine::Audience::IsThere()) Transform().LookAt(aim);
    // A step covers at most the remaining distance: at speed 10, a step of 0.02 seconds moves 0.2
    // units, or less if the aim is nearer. The comparison also prevents a division by a distance
    // of 0.
    const glm::vec3 to = distance > speed * seconds ? from + (aim - from) * (speed * seconds / distance) : aim;
    Transform().SetPosition(to);
    if (glm::distance(to, aim) <= tgtRadius) Strike(to);
}

// If the shot is exactly at the centre, `Unit01` returns zero and the result is the centre itself.
glm::vec3 ShootObject::TargetSurface() const {
    return targetPos + Unit01(Transform().Position() - targetPos) * tgtRadius;
}

void ShootObject::Shine() {
    const float remaining = std::clamp(beamDuration - flightTime, 0.0f, beamDuration);
    if (remaining <= 0) return Strike(TargetSurface());
    for (const auto& line : visControl.lineRenderers) {
        line->points.assign({Transform().Position(), TargetSurface()});
        // With 0.5 seconds in all and 0.3 remaining, the beam has 60 percent of its starting
        // width.
        line->width = startWidth * drawnSize * (remaining / beamDuration);
    }
}

void ShootObject::Zap(float seconds) {
    const glm::vec3 end = TargetSurface();
    for (const auto& line : visControl.lineRenderers) {
        line->width = lightningWidth * drawnSize;
        line->points.clear();
        if (engine::Audience::IsThere()) DrawBolt(line->points, end);
    }
    // Each line counts the time down, so a bolt with two lines hits after half the time. This is intended.
    zapTimer -= seconds * static_cast<float>(std::max<std::size_t>(visControl.lineRenderers.size(), 1));
    if (zapTimer <= 0) Strike(end);
}

// Bolts are drawn only for an audience, so their random numbers come from the decoration
// generator. Each step heads for the end, with a random deviation on every axis.
void ShootObject::DrawBolt(std::vector<glm::vec3>& line, const glm::vec3& end) const {
    engine::Random& random = engine::Random::Decoration();
    glm::vec3 at = Transform().Position();
    line.push_back(at);
    // The deviation can lead away from the end, so the number of points is limited too. The last
    // stretch then goes straight to the end, however long it is.
    while (glm::distance(at, end) > maxLgtDist && line.size() < maxBoltPoints) {
        glm::vec3 direction = Unit01(end - at);
        for (int axis = 0; axis < 3; ++axis)
            direction[axis] += random.Range(-randomRange, randomRange) * lightningInaccuracy;
        // The minimum keeps the bolt moving even if `arcLength` is 0.
        at += Unit01(direction) * std::max(random.Range(arcLength * arcVariation, arcLength), minBoltStep);
        line.push_back(at);
    }
    line.push_back(end);
}

// ---------------------------------------------------------------- hitting

void ShootObject::Strike(const glm::vec3& position) {
    flying = false;
    if (!tgtUnit && tgtNode >= 0 && attackInfo) StrikeTower();
    if (tgtUnit && attackInfo) Deliver();
    if (!visControl.Hit(position, true)) ReturnToPool();
}

void ShootObject::HitImmediate() {
    // The check of `flying` prevents a second strike while the hit effect of the first still
    // plays.
    if (flying && tgtUnit) Strike(tgtUnit->GetTargetPoint());
}

// Looks the tower up on arrival, so the shot hits whichever tower is there by then, and nothing if
// the node is empty. `OnShoot` runs here because there was no target unit at the start.
void ShootObject::StrikeTower() {
    UnitTower* tower = TowerManager::GetTowerOnNode(attackInfo->isPlayer, tgtNode);
    Unit* source = Source();
    if (tower == nullptr || source == nullptr) return;
    tgtUnit = tower;
    attackInfo->SetTargetUnit(*tower);
    for (const auto& behaviour : onHitBehaviours)
        if (behaviour) behaviour->OnShoot(*source, *tower, *attackInfo);
}

// Behaviours run before the damage, since they may change the attack. They need the attacker, but
// the damage is applied without one too. The target is checked again each time, as a behaviour may
// have removed it.
void ShootObject::Deliver() {
    Unit* source = Source();
    if (attackInfo->isPlayer) AudioBridge::OnTowerFired(source != nullptr ? source->level : attackInfo->level);
    if (source != nullptr)
        for (const auto& behaviour : onHitBehaviours)
            if (behaviour && tgtUnit) behaviour->OnHit(*source, *tgtUnit, *attackInfo);
    if (tgtUnit) tgtUnit->ApplyAttack(*attackInfo);
}

void ShootObject::ReturnToPool() {
    flying = false;
    ObjectPoolManager::Unspawn(object);
}

// Lists the settings only. `isShootObjectAOE` and the state of the flight belong to a single shot
// and are left out.
void ShootObject::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("name", name)("type", type)("aimCooldown", aimCooldown)("attachToShootPoint", attachToShootPoint);
    f("effectShoot", effectShoot)("shootSound", shootSound);
    f("speed", speed)("elevation", elevation)("falloffRange", falloffRange);
    f("beamDuration", beamDuration)("startWidth", startWidth)("effectDuration", effectDuration);
    f("arcLength", arcLength)("arcVariation", arcVariation)("lightningInaccuracy", lightningInaccuracy);
    f("randomRange", randomRange)("timeOfZap", timeOfZap)("lightningWidth", lightningWidth)("maxLgtDist", maxLgtDist);
    f("visControl", visControl);
}

} // namespace TDCore
