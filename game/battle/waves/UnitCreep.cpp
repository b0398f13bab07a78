#include "game/battle/waves/UnitCreep.h"

#include "game/battle/units/ActiveUnits.h"
#include "game/battle/units/ObjectPoolManager.h"
#include "game/battle/units/databases/Effect_DB.h"

namespace TDCore {

static const engine::Registered<UnitCreep> registered;

float UnitCreep::GetPathDist() const { return path ? path->GetDistanceToEnd() : 0; }

float UnitCreep::GetDistToEnd() const { return path ? GetDistToTargetPos() + path->GetRemainingDistance(wpIdx) : 0; }

void UnitCreep::ResetPathPosition(int effectId) {
    if (!path || path->GetAllWaypointList().empty()) return;
    wpIdx = subWpIdx = 0;
    lastTargetPos = targetPos = path->GetAllWaypointList().front();
    Transform().SetPosition(targetPos);
    if (const auto effect = effectId >= 0 ? Effect_DB::GetPrefab(effectId) : nullptr) ApplyEffect(effect);
}

void UnitCreep::Destroyed(bool spawnEffDestroyed) {
    hp = std::min(hp, 0.0f);
    if (spawnEffDestroyed) effectDestroyed.Spawn(GetPos());
    effects.ClearAllEffect();
    ObjectPoolManager::Unspawn(object, animations.Play(UnitAnimation::Destroyed));
}

void UnitCreep::OnEnable() {
    Unit::OnEnable();
    animations.Reset();
    ActiveUnits::Add(*this);
}

void UnitCreep::OnDisable() {
    ActiveUnits::Remove(*this);
    Unit::OnDisable();
}

void UnitCreep::Describe(engine::Fields& f) {
    Unit::Describe(f);
    f("creepType", creepType)("flying", flying)("effectDestroyed", effectDestroyed);
}

} // namespace TDCore
