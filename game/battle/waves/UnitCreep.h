#pragma once

#include "game/battle/units/unit/Unit.h"
#include "game/battle/waves/Path.h"

namespace TDCore {

/// A creep on its path. Whoever moves it keeps the fields of its way up to date.
class UnitCreep : public Unit {
public:
    enum class CreepType { Default, Turret, AOE, Support, Spawner, Dasher, SelfHeal, Rest };
    CreepType creepType = CreepType::Default;
    bool flying = false;
    float speedMultiplier = 1;

    // Its way.
    engine::Ref<Path> path;
    int wpIdx = 0, subWpIdx = 0; ///< The waypoint that it walks to.
    glm::vec3 targetPos{0};
    glm::vec3 lastTargetPos{0}; ///< The point that it reached last.
    bool isReachedDestination = false;

    VisualObject effectDestroyed;

    bool IsCreep() const override { return true; }
    UnitCreep* GetCreep() override { return this; }
    bool IsTurret() const override { return creepType == CreepType::Turret; }
    bool IsAOE() const override { return creepType == CreepType::AOE; }
    bool IsSpawner() const override { return creepType == CreepType::Spawner; }
    bool IsFlying() const override { return flying; }
    float GetCreepSpeedMul() const override { return speedMultiplier; }

    float GetPathDist() const override;
    int GetWPIdx() const override { return wpIdx; }
    int GetSubWPIdx() const override { return subWpIdx; }
    glm::vec3 GetTargetPos() const override { return targetPos; }
    float GetDistToEnd() const override;

    /// Sends the creep back to the start of its path, with an effect when the id is 0 or more.
    void ResetPathPosition(int effectId);
    void Destroyed(bool spawnEffDestroyed) override;

    void OnEnable() override;
    void OnDisable() override;
    void Describe(engine::Fields& f) override;
};

} // namespace TDCore
