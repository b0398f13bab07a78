/*
 * Turns a turret pivot, and optionally a barrel pivot, towards a unit's target and back to rest.
 * Begin records the resting rotations and must run before ResetAim uses them. Aim turns the pivots
 * by one step per call and reports through SetAim whether the turret faces its target, while
 * turretShifted notes that ResetAim has something to undo. Gradual turning goes through Towards.
 */
#include "game/battle/units/unit/Turret.h"

#include "game/battle/units/shots/ShootObject.h"
#include "game/battle/units/unit/Unit.h"

namespace TDCore {

float AngleBetween(const glm::quat& a, const glm::quat& b) {
    // A quaternion and its negation are the same rotation, hence the absolute value. The cap at 1
    // keeps rounding errors from making acos return NaN.
    const float dot = std::min(std::abs(glm::dot(a, b)), 1.0f);
    return dot > 0.999999f ? 0 : glm::degrees(2 * std::acos(dot));
}

glm::quat Towards(const glm::quat& from, const glm::quat& to, float factor) {
    // Negating the goal keeps its rotation but makes the blend take the shorter way round.
    const glm::quat nearer = glm::dot(from, to) < 0 ? -to : to;
    return glm::normalize(glm::lerp(from, nearer, std::clamp(factor, 0.0f, 1.0f)));
}

void Turret::Begin() {
    aimed = snapAiming || !turretPivot;
    if (turretPivot) turretDefaultRot = turretPivot->transform.LocalRotation();
    if (barrelPivot) barrelDefaultRot = barrelPivot->transform.LocalRotation();
}

void Turret::Aim() {
    const Unit* target = unit.attackTarget.Get();
    if (target == nullptr && unit.attackTargetNode < 0) return SetAim(false);
    if (!turretPivot) return SetAim(true);
    turretShifted = true;
    if (target == nullptr) return SetAim(true);

    engine::Transform& pivot = turretPivot->transform;
    const glm::vec3 from = pivot.Position();
    glm::vec3 at = target->GetTargetPoint();
    if (barrelPivot && aimInXAxis) PitchBarrel(at);
    if (!aimInXAxis || barrelPivot) at.y = from.y; // the turret only turns horizontally
    const glm::quat wanted = engine::Transform::Looking(at - from);
    if (snapAiming) {
        pivot.SetRotation(wanted);
        const glm::vec3 angles = pivot.LocalAngles();
        pivot.SetLocalAngles({angles.x, angles.y, 0});
        return;
    }
    // With an aimSpeed of 20 and a step of 0.02 seconds, the factor is 0.4, so about 40% of the
    // remaining way is covered.
    const glm::quat turned = Towards(pivot.Rotation(), wanted, aimSpeed * engine::Time::Delta());
    pivot.SetRotation(turned);
    SetAim(AngleBetween(wanted, turned) < 5);
}

void Turret::PitchBarrel(const glm::vec3& at) {
    engine::Transform& barrel = barrelPivot->transform;
    const glm::vec3 from = barrel.Position(), way = at - from;
    // A higher target gives a negative pitch: 5 up at a horizontal distance of 5 gives -45
    // degrees.
    const float straight = -glm::degrees(std::atan2(way.y, std::hypot(way.x, way.z)));
    const float pitch = straight + (unit.shootObject ? unit.shootObject->GetElevationAngle(from, at) : 0);
    const glm::quat wanted = glm::angleAxis(glm::radians(pitch), glm::vec3(1, 0, 0));
    barrel.SetLocalRotation(snapAiming ? wanted
                                       : Towards(barrel.LocalRotation(), wanted, aimSpeed * engine::Time::Delta()));
}

engine::Routine Turret::ResetAim() {
    if (!turretShifted || !turretPivot) co_return;
    turretShifted = false;
    const auto turnBack = [](engine::SceneObject& pivot, const glm::quat& rest, float speed) {
        pivot.transform.SetLocalRotation(Towards(pivot.transform.LocalRotation(), rest, speed * engine::Time::Delta()));
        return AngleBetween(pivot.transform.LocalRotation(), rest) < 1;
    };
    // Ends when a target appears or both pivots are within 1 degree of rest. The &= below doesn't
    // short-circuit, so both pivots turn in the same pass.
    while (!unit.attackTarget) {
        bool rests = true;
        if (turretPivot && turretPivot != unit.object)
            rests &= turnBack(*turretPivot, turretDefaultRot, aimSpeed * 0.5f);
        if (barrelPivot) rests &= turnBack(*barrelPivot, barrelDefaultRot, aimSpeed * 0.25f);
        if (rests) break;
        co_await engine::NextStep();
    }
}

void Turret::Describe(engine::Fields& f) {
    f("turretPivot", turretPivot)("barrelPivot", barrelPivot);
    f("aimInXAxis", aimInXAxis)("snapAiming", snapAiming)("aimSpeed", aimSpeed);
}

} // namespace TDCore
