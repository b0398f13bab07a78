/*
 * Moves a creep straight from waypoint to waypoint, and back to the first one after the last.
 * `Begin` has to run before the first step, as it sets the path and target.
 */
#include "tests/battle/Walker.h"

#include "game/battle/match/GameControl.h"
#include "game/battle/waves/UnitCreep.h"

using namespace TDCore;

static const engine::Registered<Walker> registered;

void Walker::Begin() {
    auto& creep = *GetComponent<UnitCreep>();
    creep.path = Path::OfSide(creep.IsPlayer);
    Transform().SetPosition(creep.path->GetAllWaypointList().front());
    WalkTo(1);
}

void Walker::WalkTo(std::size_t waypoint) {
    auto& creep = *GetComponent<UnitCreep>();
    creep.wpIdx = static_cast<int>(waypoint);
    creep.lastTargetPos = Transform().Position();
    creep.targetPos = creep.path->GetAllWaypointList().at(waypoint);
}

void Walker::OnStep() {
    auto& creep = *GetComponent<UnitCreep>();
    if (creep.IsDestroyed() || creep.IsStunned() || !GameControl::IsGamePlaying()) return;
    const glm::vec3 way = creep.targetPos - creep.GetPos();
    const float distance = glm::length(way), step = creep.GetSpeed() * engine::Time::Delta();
    // Covers only the part of the way that fits into this step: with 2 units left and a step of
    // 0.5, a quarter of it.
    if (distance > step) return Transform().SetPosition(creep.GetPos() + way * (step / distance));
    // Stops exactly at the waypoint. The rest of the step is dropped.
    Transform().SetPosition(creep.targetPos);
    if (creep.wpIdx + 1 < std::ssize(creep.path->GetAllWaypointList())) return WalkTo(creep.wpIdx + 1);
    Transform().SetPosition(creep.path->GetAllWaypointList().front());
    WalkTo(1);
}
