#include "game/multiplayer/state/PhotonUnitController.h"

#include "game/battle/board/UnitTower.h"
#include "game/battle/match/GameControl.h"
#include "game/battle/units/ObjectPoolManager.h"
#include "game/battle/waves/SpawnManager.h"
#include "game/battle/waves/UnitCreep.h"
#include "game/multiplayer/RemoteCalls.h"
#include "game/multiplayer/state/SharedEffects.h"

using namespace TDCore;

namespace {

constexpr float maxPoints = std::numeric_limits<float>::max(), highestSpeed = 1000;
constexpr int highestUnitCount = 1'000'000'000;
constexpr float catchUpPerSecond = 8; // speed towards the expected place, per unit of distance
constexpr int roundsBetweenPlaces = 4;
constexpr float leap = 1.5f; // a creep this far from its expected place is moved there at once

} // namespace

bool PhotonUnitController::IsLive() const { return !GetComponent<UnitCreep>()->IsDestroyed(); }

void PhotonUnitController::Observe() {
    UnitCreep& creep = *GetComponent<UnitCreep>();
    if (state.IsWriting()) TrackCreep(creep);
    bool isMoved = state.Place(place);
    state(creep.hp, std::numeric_limits<float>::min(), maxPoints); // only the master's call kills the creep
    isMoved |= state(pace, 0.f, highestSpeed);
    if (isMoved) {
        expected = place;
        // Move the creep immediately: after an interruption, it may reach its exit and cost lives at this very moment.
        if (glm::distance(place, creep.GetPos()) > leap) Transform().SetPosition(place);
    }
    if (!state.IsWriting()) creep.currentSpeed = pace;

    state(creep.sh, 0.f, maxPoints);
    state.Timer(creep.shStagger);
    state.Timer(creep.cooldown);
    state.Timer(creep.initialSkillCast);
    state(creep.attackCount, 0, highestUnitCount);
    state(creep.giveRscOnDestroy);

    int target = creep.attackTarget ? RemoteCalls::IdOf(*creep.attackTarget) : 0;
    if (state(target)) creep.attackTarget = remote::FindComponent<UnitTower>(target);
    int type = static_cast<int>(creep.abilities.creepType);
    if (state(type) && !engine::NameOf(static_cast<CreepType>(type)).empty())
        creep.abilities.creepType = static_cast<CreepType>(type);
    ObserveWay();
    SharedEffects::ObserveFleeting(state, creep);
}

/// While a creep walks on steadily, the guest can calculate its place, so the master only sends it now and then.
void PhotonUnitController::TrackCreep(const UnitCreep& creep) {
    const TrackedCreep before = std::exchange(last, {creep.GetPos(), creep.targetPos});
    const float paceBefore =
        std::exchange(pace, last.place != before.place && !creep.IsStunned() ? creep.currentSpeed : 0);
    const bool walksOn = pace == paceBefore && last.target == before.target &&
                         glm::distance(last.place, last.target) < glm::distance(before.place, last.target);
    if (!walksOn || state.IsSlowRound(roundsBetweenPlaces)) place = last.place;
}

/// Synchronizes the creep's path, so that it can walk on if the guest becomes the master.
void PhotonUnitController::ObserveWay() {
    UnitCreep& creep = *GetComponent<UnitCreep>();
    const glm::vec3 targetBefore = creep.targetPos;
    if (state.Place(creep.targetPos)) creep.lastTargetPos = targetBefore;
    state.Place(creep.pathOffsetV);
    state(creep.pathOffset, -1.f, 1.f);

    int path = creep.path ? creep.path->Index() : -1;
    const bool isNewPath = state(path) && Path::At(path) != nullptr;
    if (isNewPath) creep.path = Path::At(path);
    const int lastSection = creep.path ? creep.path->GetWPCount() - 1 : 0;
    if (state(creep.wpIdx, 0, std::max(lastSection, 0)) || isNewPath) creep.RefreshSubPath();
    state(creep.subWpIdx, 0, std::max(static_cast<int>(creep.subPath.size()) - 1, 0));
}

void PhotonUnitController::OnFixedUpdate() {
    UnitCreep& creep = *GetComponent<UnitCreep>();
    if (!expected || creep.IsDestroyed() || creep.isMergingIntoBoss || !GameControl::IsGamePlaying()) return;
    const float seconds = engine::Time::Delta();
    const glm::vec3 way = creep.targetPos - *expected, behind = *expected - creep.GetPos();
    const float distance = glm::length(way);
    const glm::vec3 step = distance > 0 ? way * (std::min(pace * seconds, distance) / distance) : way;
    *expected += step;
    const float share = glm::length(behind) > leap ? 1 : std::min(catchUpPerSecond * seconds, 1.f);
    Transform().SetPosition(creep.GetPos() + step + behind * share);
}

void PhotonUnitController::TakeOver() {
    expected.reset();
    UnitCreep& creep = *GetComponent<UnitCreep>();
    if (creep.IsDestroyed()) ObjectPoolManager::Unspawn(object);
    else if (creep.isMergingIntoBoss && !SpawnManager::Instance()->bosses.merge.IsRunning()) creep.Destroyed(true);
    else
        creep.cooldown =
            // An ability that ran only on the other device may have prolonged the cooldown.
            std::min(creep.cooldown, creep.GetCooldown());
}

void PhotonUnitController::OnDisable() {
    ObservedState::OnDisable();
    expected.reset();
}
