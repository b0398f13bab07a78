#pragma once

#include "game/battle/waves/creeps/CreepAbilities.h"
#include "game/battle/waves/creeps/CreepSkin.h"
#include "game/battle/waves/creeps/CreepValues.h"
#include "game/battle/waves/creeps/WalkingUnit.h"

namespace TDCore {

/// A creep or a boss. It belongs to the side whose path it follows. It costs that side lives at the end of the path,
/// and brings it hammers when it is killed. The master decides both, and tells both devices.
class UnitCreep : public WalkingUnit {
    // The fields that every step reads come first, up to `abilities.creepType`, so that they share cache lines.
    bool inPlay = false; ///< Makes sure that the creep is only removed once, whatever else still hits it.

public:
    bool isMergingIntoBoss = false; ///< The creep is drifting back to the portal.
    CreepAbilities abilities{*this};

    static constexpr int baseCreepID = 0; ///< The common creep. No other kind crosses to the other board.

    // ---------------------------------------------------------------- values of its kind
    int lifeLostOnDestination = 1;
    RscGain rscGainOnDestroyed{};
    float lifeGainedOnDestroyedChance = 0;
    int lifeGainedOnDestroyed = 0;
    /// Multiplies the hit points that `CreepFactory::SpawnUnit` takes from a sub-wave, unless a summoner has a factor
    /// of its own.
    float HPBoost = 1;
    /// Whether creeps of this kind are summoned. Their reward is then that of their sub-wave.
    bool isSummoned = false;
    int rscGainRatio = -1; ///< If 0 or more, multiplies the hammers for a summoned creep.
    /// These multiply the values that special creeps get from their sub-wave. For bosses, only the speed is multiplied.
    float subwaveHPMultiplier = 1, subwaveSpeedMultiplier = 1, subwaveRscMultiplier = 1;
    bool shouldDeleteBeforeBossWave = true; ///< Whether the creep merges into the boss.
    VisualObject effectSpawn, effectDestroyed, effectDestination;
    CreepSkin skin{*this};

    /// Returns the kind of creep with this template name, or nullptr.
    static const UnitCreep* FindTemplate(const std::string& name);

    // ---------------------------------------------------------------- state in play
    int waveIdx = 0;
    float spawntime = 0;  ///< See `GameControl::totalGameTime`.
    float originalHp = 0; ///< Its full hit points. A boss's don't include those of merged creeps.
    float armour = 0;
    bool giveRscOnDestroy = true;
    bool isReachedDestination = false;

    /// For recording a match against an empty board: each kill by the player also kills the opponent's leading creep.
    inline static bool killsForOpponent = false;

    static engine::Event<UnitCreep&> OnUnitSpawn;
    static engine::Event<UnitCreep&> OnUnitDespawn; ///< Not raised for creeps that reached their exit.

    /// Takes the reward from `values`, and also the hit points, shield and speed if they are above 0. Otherwise, these
    /// three come from `kind`.
    void SetValues(const UnitCreep& kind, const CreepValues& values);
    /// Brings the creep into play at the start of a path.
    void Init(int wave, Path& start);
    /// Brings the creep into play where it is. It comes from `mother`, and continues on her way.
    void Init(const UnitCreep& mother);
    /// Brings the creep into play where it is, and adds it to the active list. Doesn't put it on a path.
    void EnterPlay();

    /// Kills the creep, if this device is the master.
    void Destroyed(bool spawnEffDestroyed) override;
    /// Sends the creep back to the start of its path. If `effectId` is 0 or more, also gives it that status effect.
    void ResetPathPosition(int effectId);

    // Called on both devices by the master.
    void DestroyCreep(bool spawnEffDestroyed);
    void DestroyCreepObject(float delay, bool reachedDestination);

    bool IsCreep() const override { return true; }
    UnitCreep* GetCreep() override { return this; }
    bool IsTurret() const final { return abilities.creepType == CreepType::Turret; }
    bool IsAOE() const override { return abilities.creepType == CreepType::AOE; }
    bool IsSpawner() const override { return abilities.creepType == CreepType::Spawner; }
    bool SkipTargetScan() const override { return abilities.IsAiming(); }
    bool CreepIsOnAttackCD() const override { return abilities.IsOnAttackCD(); }
    void CreepAttackCount() override { abilities.CountAttack(); }

    void CheckAttackElement(const AttackInfo& attack) override;

    void OnStep() override;
    void PrefetchFields() const override;
    void OnDisable() override;
    void Describe(engine::Fields& f) override;

private:
    void ReachDestination() override;
    void PayForKill();
};

} // namespace TDCore
