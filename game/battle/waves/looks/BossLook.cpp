/*
 * Plays the boss's attack animation and spawns effects when its abilities report a use or a hit,
 * and each frame shifts the picture to stay in sight. It needs a `UnitCreep` on a parent object.
 */
#include "game/battle/waves/looks/BossLook.h"

#include "game/battle/looks/RoadLanes.h"
#include "game/battle/waves/UnitCreep.h"

namespace TDCore {

static const engine::Registered<BossLook> registeredBossLook;

void BossLook::OnCreate() {
    boss = object->GetComponentInParent<UnitCreep>();
    boss->abilities.onUsed.Subscribe(this, &BossLook::ShowAbility);
    boss->abilities.OnCreepAOEFunction.Subscribe(this, &BossLook::ShowStruck);
}

void BossLook::OnLateUpdate() {
    const glm::vec3 place = Transform().Position();
    // Starts from this object's place and not from the body's last one, so the shifts don't add
    // up.
    body->transform.SetPosition(RoadLanes::KeepInSight(place, glm::vec2(size), place));
}

void BossLook::ShowAbility(CreepType type) {
    using enum CreepType;
    boss->animations.Play(UnitAnimation::Attack);
    // Types other than the three named here show `call`.
    const VisualObject& shown = type == AOE ? area : type == SelfHeal ? heal : type == Dasher ? dash : call;
    shown.Spawn(boss->GetPos(), Transform().Rotation());
}

void BossLook::ShowStruck(const std::vector<Unit*>& towers) {
    for (const Unit* tower : towers) struck.Spawn(tower->GetPos());
}

void BossLook::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("body", body)("area", area)("heal", heal)("dash", dash)("call", call)("struck", struck);
}

} // namespace TDCore
